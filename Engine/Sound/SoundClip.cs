/*
 * Holds 16-bit samples, left and right interleaved when there are two channels, and hands them to
 * the mixer as floats. FromWav walks the chunks of a WAV file and builds a clip from its first
 * data chunk. The mixer then calls At with a fractional frame for each audible output frame, so
 * other pitches and rates need no resampling beforehand.
 */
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
    public int Frames { get; } = samples.Length / channels;
    public double Length => (double)Frames / Rate;

    /// <summary>What sounds between two samples; a loop goes on with its first.</summary>
    internal (float Left, float Right) At(double place, bool loops)
    {
        // The place must lie from 0 to below Frames; the mixer wraps or ends the voice first.
        int at = (int)place,
            next = at + 1 < Frames ? at + 1
            : loops ? 0
            : at,
            right = Channels - 1;
        float t = (float)(place - at);
        return (Between(at * Channels, next * Channels), Between(at * Channels + right, next * Channels + right));

        // At place 2.25, samples 100 and 200 give 125, then scaled to -1 up to just below 1.
        float Between(int a, int b) => (Samples[a] + (Samples[b] - Samples[a]) * t) / 32768f;
    }

    public static SoundClip FromWav(string name, ReadOnlySpan<byte> wav)
    {
        if (wav.Length < 12 || !wav[..4].SequenceEqual("RIFF"u8) || !wav[8..12].SequenceEqual("WAVE"u8))
            throw new FormatException($"{name} is no WAV file.");
        int channels = 1,
            rate = Mixer.Rate;
        // A long, since a chunk size near 4 GB would overflow an int.
        for (long at = 12; at + 8 <= wav.Length; )
        {
            var rest = wav[(int)at..];
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]);
            // A size beyond the end of the file is cut to what is there.
            var chunk = rest.Slice(8, (int)Math.Min(size, rest.Length - 8));
            if (rest[..4].SequenceEqual("fmt "u8) && chunk.Length >= 16)
            {
                channels = BinaryPrimitives.ReadInt16LittleEndian(chunk[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                int bits = BinaryPrimitives.ReadInt16LittleEndian(chunk[14..]);
                if (bits != 16 || channels is not (1 or 2) || rate <= 0)
                    throw new FormatException(
                        $"{name} has {channels} channels of {bits} bits at {rate} Hz; one or two of 16 bits can be played."
                    );
            }
            else if (rest[..4].SequenceEqual("data"u8))
            {
                // Whole frames only: 10 bytes in stereo are 5 samples, of which 4 stay.
                var samples = new short[chunk.Length / 2 / channels * channels];
                for (int i = 0; i < samples.Length; i++)
                    samples[i] = BinaryPrimitives.ReadInt16LittleEndian(chunk[(2 * i)..]);
                return new SoundClip(name, samples, channels, rate);
            }
            // Chunks are padded to even length: size 5 moves on by 14.
            at += 8 + (long)size + (size & 1);
        }
        throw new FormatException($"{name} holds no sound.");
    }
}
