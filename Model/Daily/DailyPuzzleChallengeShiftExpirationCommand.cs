/*
 * Moves the end of a daily puzzle back by one hour, at most once for each stored challenge.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Daily;

/// <summary>One more hour for a puzzle of the day, once.</summary>
public sealed record DailyPuzzleChallengeShiftExpirationInput(DailyPuzzleChallengeId ChallengeDefinitionId) : ICommandInputData;

[Command("DailyPuzzleChallenge:ShiftExpiration")]
internal sealed class DailyPuzzleChallengeShiftExpirationCommand : CommandBase<GameModelContext, DailyPuzzleChallengeShiftExpirationInput>
{
    protected override ICommandOutputData Execute(DailyPuzzleChallengeShiftExpirationInput data)
    {
        // The flag and the time change together: an end at 18:00 becomes 19:00, and a second call
        // finds the flag set and leaves 19:00. An unknown id changes nothing and is answered with
        // Ok too.
        if (Context.DailyPuzzleChallengesModel.GetDpc(data.ChallengeDefinitionId) is { ExpirationShifted: false } challenge)
        {
            (challenge.ExpirationShifted, challenge.ExpireAt) = (true, challenge.ExpireAt.AddHours(1));
            Context.EventAggregator.Trigger(new DailyPuzzleChallengesModel.OnDailyPuzzleChallengeShiftExpirationEvent());
        }
        return CommandOutput.Ok;
    }
}
