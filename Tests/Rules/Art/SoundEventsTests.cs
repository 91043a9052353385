/*
 * Holds the rendered sounds of the game against the table of sound events and against the
 * addresses found in the source code. The recipes are rendered lazily into one dictionary from
 * clip name to samples, which the tests share, so a clip costs time when its samples are first
 * read. One test compares names alone. The other two read samples: one for loops, which consist of
 * an intro, a body and an outro, and one for sounds heard once.
 */
using System.Text.RegularExpressions;
using Quarrymoor.Art.Sounds;
using Quarrymoor.Content.Builder;
using Quarrymoor.World.Sound;
using Xunit;

namespace Quarrymoor.Rules.Art;

public sealed partial class SoundEventsTests
{
    /// <summary>
    /// A recipe makes all its clips in one call, the array at index i belonging to the name at
    /// index i. The outer Lazy keeps that to one call however many of the clips are read. Two
    /// recipes with the same name would make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, Lazy<short[]>> Rendered = Recipes
        .All.SelectMany(static r =>
        {
            var made = new Lazy<short[][]>(r.Make);
            return r.Names.Select((name, i) => (name, new Lazy<short[]>(() => made.Value[i])));
        })
        .ToDictionary();

    /// <summary>
    /// Group 1 is the address without its quotes. An address joined from several literals is not
    /// seen as a whole.
    /// </summary>
    [GeneratedRegex("\"(sounds?-[a-z]+/[^\"]*)\"")]
    private static partial Regex Addresses { get; }

    [Fact]
    public void WhateverTheCodeAsksForCanBeHeard()
    {
        var asked = new[] { "Model", "World", "Ui", "Game" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(ContentSources.Root, folder), "*.cs", SearchOption.AllDirectories))
            .SelectMany(file => Addresses.Matches(File.ReadAllText(file)))
            .Select(m => m.Groups[1].Value)
            .Distinct()
            .ToList();
        // A search that found nothing would let the next check pass, so one known address has to
        // be among the finds.
        Assert.Contains("sounds-characters/footstep_stone.asset", asked);
        Assert.Empty(asked.Except(SoundEvents.All.Keys));
        // A loop "x" needs "x-intro", "x-body" and "x-outro", a single sound just "x". Looking up
        // the key renders nothing.
        foreach (var (address, entry) in SoundEvents.All)
        foreach (string clip in entry.Clips)
        foreach (string part in entry.Event.EventType == SoundEventType.loop ? ["-intro", "-body", "-outro"] : new[] { "" })
            Assert.True(Rendered.ContainsKey(clip + part), $"{address} has no {clip + part}");
    }

    /// <summary>A wave goes on where it was heading.</summary>
    [Fact]
    public void LoopsJoinWithoutASeam()
    {
        foreach (string clip in SoundEvents.All.Values.Where(e => e.Event.EventType == SoundEventType.loop).SelectMany(e => e.Clips))
        {
            var (intro, body, outro) = (Rendered[clip + "-intro"].Value, Rendered[clip + "-body"].Value, Rendered[clip + "-outro"].Value);
            // The body is also joined to itself, because it repeats.
            foreach (var (before, after) in new[] { (intro, body), (body, body), (body, outro) })
            {
                // Goes on in a straight line from the last two samples: 100 and then 120 lead to
                // 140.
                int expected = before[^1] * 2 - before[^2];
                // wind is rough by itself
                double usual = Math.Sqrt(
                    Enumerable.Range(3, 1000).Average(i => Math.Pow(before[^i] - 2 * before[^(i + 1)] + before[^(i + 2)], 2))
                );
                // The tolerance grows with the clip's own bend from sample to sample, a root mean
                // square over 1000 places near its end: 150 allows 600, while 50 still allows 400.
                // The clip must have at least 1004 samples.
                Assert.True(
                    Math.Abs(after[0] - expected) < Math.Max(400, 4 * usual),
                    $"{clip} clicks where it joins: {before[^2]}, {before[^1]} | {after[0]}"
                );
            }
            Assert.True(Math.Abs(intro[0]) < 50 && Math.Abs(outro[^1]) < 50, $"{clip} clicks: {intro[0]}, {outro[^1]}");
        }
    }

    [Fact]
    public void WhatIsHeardOnceBeginsAndEndsQuietlyAndFitsBesideTheRest()
    {
        foreach (var entry in SoundEvents.All.Values.Where(e => e.Event.EventType == SoundEventType.oneShot))
        foreach (string clip in entry.Clips)
        {
            var samples = Rendered[clip].Value;
            Assert.True(Math.Abs(samples[0]) < 1500 && Math.Abs(samples[^1]) < 300, $"{clip} clicks: {samples[0]}, {samples[^1]}");
            // The peak as a share of full scale, at the loudest volume: 16384 at volume 1 gives
            // .5. MathF.Abs works on floats, as Math.Abs on a short throws for -32768.
            Assert.InRange(samples.Max(s => MathF.Abs(s)) / 32768f * entry.Event.Volume.Max, .1f, .75f);
        }
    }
}
