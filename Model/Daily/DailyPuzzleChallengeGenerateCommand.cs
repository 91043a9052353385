/*
 * Adds the puzzles that the backend sends to the model, one after the other, behind those it
 * already holds.
 */
using Quarrymoor.Model.Backend;

namespace Quarrymoor.Model.Daily;

public sealed record DailyPuzzleChallengeGenerateData(List<DailyPuzzleChallengeSessionData> DailyPuzzleChallenges) : ICommandData;

[BackendCommand("DailyPuzzleChallenge:Generate")]
internal sealed class DailyPuzzleChallengeGenerateCommand : BackendCommandBase<GameModelContext, DailyPuzzleChallengeGenerateData>
{
    protected override void Execute(DailyPuzzleChallengeGenerateData data)
    {
        foreach (var challenge in data.DailyPuzzleChallenges)
        {
            // The puzzle is stored before the event goes out, so a listener can already find it. A
            // list of three triggers the event three times, an empty one not at all.
            Context.DailyPuzzleChallengesModel.AddDailyPuzzleChallenge(challenge);
            Context.EventAggregator.Trigger(new DailyPuzzleChallengesModel.OnDailyPuzzleChallengeChangedEvent());
        }
    }
}
