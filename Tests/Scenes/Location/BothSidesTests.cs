/*
 * Plays seeded rounds of random taps in the yard of slow scripts and leaves the comparing to the
 * base class. The seed fixes the draws, so the number of a failed case is what one needs to run it
 * again.
 */
using Quarrymoor.Scenes.Start;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>Taps anywhere in a place whose scripts take their time.</summary>
public sealed class BothSidesTests : BothSides
{
    public static TheoryData<int> Seeds => new([31, .. Enumerable.Range(1, 6)]);

    [Theory, MemberData(nameof(Seeds))]
    public void WhoeverComesBackFindsWhatTheGameHadBegun(int seed)
    {
        var random = new Random(seed);
        var play = new Playing(content: SlowYard.Folder);
        try
        {
            play.Enter();
            for (int round = 0; round < 6; round++)
            {
                // Counts down to 0 inclusive, so a draw of 0 to 7 makes one to eight taps.
                for (int taps = random.Next(8); taps >= 0; taps--)
                    Tap(play, random);
                // The result must replace play: it may be a new game, and that is the one to be
                // disposed at the end.
                play = Leave(play, random.Next(3));
            }
        }
        finally
        {
            play.Dispose();
        }
    }

    /// <summary>Both bags hold the same, too.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(14), InlineData(60)]
    public void WhoeverGoesStraightBackHoldsWhatTheBackendHasGiven(int seed)
    {
        var random = new Random(seed);
        var play = new Playing(content: SlowYard.Folder);
        try
        {
            play.Enter();
            for (int taps = 0; taps < 8; taps++)
                Tap(play, random);
            ComeBack(play);
            // ComeBack compares only the location; ending the game compares the bags, too.
            play = Leave(play, 1);
        }
        finally
        {
            play.Dispose();
        }
    }
}
