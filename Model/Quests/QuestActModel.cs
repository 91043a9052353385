/*
 * Gives access to the story's current act, whose id is kept in the session data. The definition is
 * looked up by that id on each call, so it follows ChangeAct without a refresh.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

public interface IReadOnlyQuestActModel
{
    QuestActId Id { get; }
    QuestActDefinition? GetDefinition();
}

/// <summary>The act that the story has reached.</summary>
public sealed class QuestActModel : IReadOnlyQuestActModel
{
    public static readonly QuestActId FirstAct = new(1);

    private readonly GameDefinitions _definitions;
    private readonly QuestActSessionData _sessionData;

    internal QuestActModel(GameDefinitions definitions, QuestActSessionData sessionData) =>
        (_definitions, _sessionData) = (definitions, sessionData);

    public QuestActId Id => _sessionData.QuestActDefinitionId;

    public QuestActDefinition? GetDefinition() => _definitions.GetQuestActDefinition(Id);

    /// <summary>
    /// Takes an earlier act as readily as a later one and raises no event; both are the caller's
    /// concern.
    /// </summary>
    internal void ChangeAct(QuestActId id) => _sessionData.QuestActDefinitionId = id;
}
