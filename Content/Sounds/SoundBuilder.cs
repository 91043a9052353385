/*
 * Renders all sound recipes into a folder as WAV files and skips the work when a stamp file shows
 * that the sources are unchanged. Build compares and renews the stamp, and Wav puts the header
 * before the samples of each sound.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using Quarrymoor.Art.Sounds;
using Quarrymoor.Content.Builder;

namespace Quarrymoor.Content.Sounds;

/// <summary>Renders the recipes to WAV files, unless they are there from the same sources.</summary>
public static class SoundBuilder
{
    public static void Build(string folder)
    {
        Directory.CreateDirectory(folder);
        // The stamp joins the hashes of the recipe sources and of this class's own source, so a
        // change to Wav renders everything again too.
        string stamp = Path.Combine(folder, "made-by"),
            maker = string.Concat(
                Directory
                    .EnumerateFiles(Path.Combine(ContentSources.Root, "Art", "Sounds"))
                    .Order()
                    .Append(Path.Combine(ContentSources.Root, "Content", "Sounds", nameof(SoundBuilder) + ".cs"))
                    .Select(static file => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file))))
            );
        if (File.Exists(stamp) && File.ReadAllText(stamp) == maker)
            return;
        // Sounds that no recipe names any more would otherwise stay.
        foreach (string old in Directory.EnumerateFiles(folder, "*.wav"))
            File.Delete(old);
        Parallel.ForEach(Recipes.All, recipe =>
        {
            // Names and results are paired by position, and Zip stops at the shorter of the two.
            foreach (var (name, samples) in recipe.Names.Zip(recipe.Make()))
                File.WriteAllBytes(Path.Combine(folder, name + ".wav"), Wav(samples, recipe.Rate));
        });
        // Comes last, so that a recipe that throws leaves no valid stamp and the next run renders
        // again.
        File.WriteAllText(stamp, maker);
    }

    private static byte[] Wav(short[] samples, int rate)
    {
        var wav = new byte[44 + samples.Length * 2];
        "RIFF"u8.CopyTo(wav);
        // The length leaves out the first eight bytes: 1000 samples make 2044 bytes, so 2036
        // stands here and 2000 before the samples.
        BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(4), wav.Length - 8);
        "WAVEfmt "u8.CopyTo(wav.AsSpan(8));
        // Two 16-bit fields share an int, the first in the low half. The five ints fill bytes 16
        // to 35.
        ReadOnlySpan<int> format = [16, 1 | 1 << 16, rate, rate * 2, 2 | 16 << 16]; // plain samples, one channel, 16 bits
        for (int i = 0; i < format.Length; i++)
            BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(16 + 4 * i), format[i]);
        "data"u8.CopyTo(wav.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(40), samples.Length * 2);
        for (int i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(44 + 2 * i), samples[i]);
        return wav;
    }
}
