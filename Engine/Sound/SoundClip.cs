using System.Buffers.Binary;

namespace Quarrymoor.Engine.Sound;

/// <summary>A recorded sound: 16 bits, one or two channels.</summary>
public sealed class SoundClip(string name, short[] samples, int channels = 1, int rate = Mixer.Rate)
{
    public static readonly SoundClip Silence = new("silence", new short[480]);

    public string Name { get; } = name;
    public short[] Samples { get; } = samples;
    public int Channels { get; } = channels;
    public int Rate { get; } = rate;
    public int Frames => Samples.Length / Channels;
    public double Length => (double)Frames / Rate;

    public static SoundClip FromWav(string name, ReadOnlySpan<byte> wav)
    {
        if (wav.Length < 44 || !wav[..4].SequenceEqual("RIFF"u8) || !wav[8..12].SequenceEqual("WAVE"u8)) throw new FormatException($"{name} is no WAV file.");
        int channels = 1, rate = Mixer.Rate;
        for (int at = 12; at + 8 <= wav.Length;)
        {
            int size = BinaryPrimitives.ReadInt32LittleEndian(wav[(at + 4)..]);
            var chunk = wav.Slice(at + 8, Math.Clamp(size, 0, wav.Length - at - 8));
            if (wav.Slice(at, 4).SequenceEqual("fmt "u8))
            {
                channels = BinaryPrimitives.ReadInt16LittleEndian(chunk[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                if (BinaryPrimitives.ReadInt16LittleEndian(chunk[14..]) != 16) throw new FormatException($"{name} has not 16 bits.");
            }
            else if (wav.Slice(at, 4).SequenceEqual("data"u8))
            {
                var samples = new short[chunk.Length / 2];
                for (int i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(chunk[(2 * i)..]);
                return new SoundClip(name, samples, channels, rate);
            }
            at += 8 + size + (size & 1);
        }
        throw new FormatException($"{name} holds no sound.");
    }
}
