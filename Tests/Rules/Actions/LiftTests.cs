/*
 * Checks that a running game and the backend model fed by its commands end with equal session data
 * when a lever is pulled twice and the game then stops at one of many moments. Visit builds a
 * level in which the lever flips a counter, the counter decides whether the lift goes up or down,
 * and a lock is switched last. The test makes two such levels, plays one and gives the other to
 * the backend. In each frame the game runs before the backend listens, and the two are compared
 * only after Leave and End.
 */
using Quarrymoor.Client.Backend;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Actions;

/// <summary>
/// A lift is called back on its way, and what the first call has still to do finds another answer than it would have found.
/// </summary>
public sealed class LiftTests
{
    private static Stretch Visit() => new(["@V.lD"], script: static rows =>
        {
            rows.Tiles.Add(
                new()
                {
                    IdRaw = "top",
                    LocationIdRaw = "stretch",
                    TileTypeRaw = (int)TileTypeEnum.BoolCounter,
                }
            );
            // These two conditions are opposites on the same counter, so whichever way it stands
            // when a row is reached, one of "up" and "down" applies and the other does not.
            rows.Conditions.Add(
                new()
                {
                    Id = 1,
                    ConditionTypeRaw = "is_bool_counter_enabled",
                    TileIdRaw = "top",
                }
            );
            rows.Conditions.Add(
                new()
                {
                    Id = 2,
                    ConditionTypeRaw = "is_bool_counter_disabled",
                    TileIdRaw = "top",
                }
            );
            // Both lever events start the same four rows, so the direction comes from the counter
            // and not from the event. A second pull can flip the counter while the first queue is
            // still at "up", and that queue's "down" then meets the new value.
            foreach (string way in new[] { "Enabled", "Disabled" })
                rows.TileTriggers.Add(
                    new()
                    {
                        Id = way,
                        TileIdRaw = "V1x0",
                        EventRaw = $"LeverWas{way}",
                        SequenceRaw = "serial",
                        ActionsRaw = """["turn", "up", "down", "shut"]""",
                        DelaysRaw = "[0, 0, 0, 0]",
                    }
                );
            rows.Actions.Add(
                new()
                {
                    Id = "turn",
                    NameString = "switch_bool_counter",
                    TileIdRaw = "top",
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "up",
                    NameString = "set_height",
                    TileIdRaw = "l3x0",
                    Height = 150,
                    ConditionId = 1,
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "down",
                    NameString = "set_height",
                    TileIdRaw = "l3x0",
                    ConditionId = 2,
                }
            );
            rows.Actions.Add(
                new()
                {
                    Id = "shut",
                    NameString = "switch_lock",
                    TileIdRaw = "D4x0",
                }
            );
        });

    /// <summary>The game ends or is killed at each moment after that, and the player never did anything more.</summary>
    [Theory, InlineData(.5f), InlineData(1), InlineData(1.5f)]
    public void BothSidesCountAlikeWheneverTheGameEnds(float calledBack)
    {
        // Each round moves the end one frame later and builds both levels anew, so nothing is
        // carried over from the round before.
        for (float end = 0; end < 3; end += Stretch.Frame)
        {
            var (game, there) = (Visit(), Visit());
            var backend = new FollowingBackend(there, beginsAnew: false);
            // The reporter must be in place before the first tap, or the backend would miss the
            // commands of the first pull.
            game.Model.InjectNetworkProcessor(new CommandReporter(backend));
            void Play(float seconds)
            {
                for (float t = 0; t < seconds; t += Stretch.Frame)
                {
                    game.Run(Stretch.Frame);
                    backend.Listen();
                }
            }
            game.Tap(1, 0);
            Play(calledBack);
            game.Tap(1, 0);
            Play(end);
            game.QueueManager.Leave();
            backend.End(hearsTheRest: false);
            Assert.False(backend.HasRefused, string.Join("\n", backend.Story));
            // The end time stands on both sides only so that a failure shows at which moment the
            // two came apart.
            Assert.Equal((end, Json.Write(game.Location.SessionData)), (end, Json.Write(there.Location.SessionData)));
        }
    }
}
