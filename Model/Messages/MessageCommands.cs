/*
 * Lets the player mark a message as read or claim its reward, and lets the backend put a message
 * on the board. The player's commands check first and return null without changing anything when
 * they refuse, else they change the models and return Ok.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Messages;

public sealed record MarkMessageAsReadInput(MessageBoardId MessageId) : ICommandInputData;

[Command("Message:MarkAsRead")]
internal sealed class MarkMessageAsReadCommand : CommandBase<GameModelContext, MarkMessageAsReadInput>
{
    protected override ICommandOutputData? Execute(MarkMessageAsReadInput data)
    {
        // The model passes over an unknown id in silence, so it is asked here to tell a refusal
        // from an Ok.
        if (Context.MessageBoardModel.GetMessage(data.MessageId) == null)
            return null;
        Context.MessageBoardModel.MarkMessageAsRead(data.MessageId);
        return CommandOutput.Ok;
    }
}

/// <summary>Takes what was in a letter, once.</summary>
public sealed record ClaimMessageRewardInput(MessageBoardId MessageId) : ICommandInputData;

[Command("Message:ClaimReward")]
internal sealed class ClaimMessageRewardCommand : CommandBase<GameModelContext, ClaimMessageRewardInput>
{
    protected override ICommandOutputData? Execute(ClaimMessageRewardInput data)
    {
        // The pattern refuses a missing message and a claimed one alike; GetMessage ignores the
        // time, hence the second question.
        if (
            Context.MessageBoardModel.GetMessage(data.MessageId) is not { IsClaimed: false } message
            || !Context.MessageBoardModel.IsThere(message)
        )
            return null;
        Context.MaterialsModel.AddMaterialsFromReward(message.Reward, MaterialsSourceTypeEnum.MESSAGE);
        // This flag is what makes a second claim fail at the pattern above.
        Context.MessageBoardModel.MarkMessageAsClaimed(data.MessageId);
        return CommandOutput.Ok;
    }
}

public sealed record MessageUpdateData(BoardMessage BoardMessageData) : ICommandData;

[BackendCommand("Message:Update")]
internal sealed class MessageUpdateCommand : BackendCommandBase<GameModelContext, MessageUpdateData>
{
    protected override void Execute(MessageUpdateData data) => Context.MessageBoardModel.UpdateMessage(data.BoardMessageData);
}
