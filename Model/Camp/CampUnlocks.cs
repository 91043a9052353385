namespace Quarrymoor.Model.Camp;

/// <summary>What the camp gets with the story.</summary>
public static class CampUnlocks
{
    /// <summary>Its quest is done. What the table does not name is there from the start.</summary>
    public static bool IsCampUnlocked(this IGameModelContext model, string id) =>
        model.Definitions.GetCampUnlockDefinition(id) is not { } unlock || model.QuestsModelReadOnly.IsQuestCompleted(unlock.QuestId);
}
