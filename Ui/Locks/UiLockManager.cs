using Quarrymoor.Client.Texts;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.World;
using Quarrymoor.World.Interface;

namespace Quarrymoor.Ui.Locks;

/// <summary>Locks of that kind may have opened.</summary>
public readonly record struct UiLockConditionChangedEvent(UiLockConditionEnum UiLockCondition) : IEvent;

/// <summary>
/// Says which parts of the interface the player has reached: the table of locks names a condition for each. What was once open stays open
/// until the game ends.
/// </summary>
public sealed class UiLockManager(PresentationContext context)
{
    private readonly Dictionary<UiLockConditionEnum, UiLockCondition> _uiLockConditions = [];
    private readonly HashSet<UiLockNameEnum> _unlockedLocks = [];

    /// <summary>A tool of developers.</summary>
    public bool DEBUG_IS_ALL_UI_UNLOCKED { get; set; }

    public bool IsUnlocked(UiLockNameEnum name)
    {
        if (Constants.IS_GAME_EDITOR || DEBUG_IS_ALL_UI_UNLOCKED || _unlockedLocks.Contains(name))
            return true;
        var definition = context.GameModelContext.Definitions.GetUiLockDefinition(name);
        return (GetUiLockCondition(definition.Condition).IsUnlocked(definition.Value) || HasBuilt(name)) && _unlockedLocks.Add(name);
    }

    /// <summary>Whoever has a place there already keeps it, also when the table has come to ask for more.</summary>
    private bool HasBuilt(UiLockNameEnum name) =>
        name is UiLockNameEnum.shop_tab_capacity
        && context.GameModelContext is var model
        && model
            .FacilitySlotsModelReadOnly.GetAllSlots()
            .Any(s => model.Definitions.GetFacilityBuildingSlotDefinition(s.DefinitionId)?.Type == FacilityTypeEnum.Capacity);

    /// <summary>For whoever taps what is not open yet.</summary>
    public void SayWhatItWaitsFor(UiLockNameEnum name)
    {
        const float Time = 3;
        var definitions = context.GameModelContext.Definitions;
        var waits = definitions.GetUiLockDefinition(name);
        if (waits.Condition == UiLockConditionEnum.player_level)
            FloatingNotificationTextProvider.ShowText(
                name switch
                {
                    UiLockNameEnum.shop_tab_regeneration => "WELL_WAITS",
                    UiLockNameEnum.shop_tab_capacity => "WOODPILE_WAITS",
                    _ => "WAITS_FOR_LEVEL",
                },
                Time,
                waits.Value
            );
        else if (
            waits.Condition == UiLockConditionEnum.quest_completed
            && definitions.GetQuestDefinition(new(int.Parse(waits.Value))) is { } quest
        )
            FloatingNotificationTextProvider.ShowText("WAITS_FOR_QUEST", Time, LocalizationProvider.Translate(quest.NameLocaKey));
        else
            FloatingNotificationTextProvider.ShowText("GUI094", Time);
    }

    /// <summary>One of each kind, shared by all its locks.</summary>
    public UiLockCondition GetUiLockCondition(UiLockConditionEnum kind) =>
        _uiLockConditions.TryGetValue(kind, out var known) ? known : _uiLockConditions[kind] = UiLockCondition.Of(context, kind);
}

public static class UiLockContext
{
    extension(PresentationContext context)
    {
        public UiLockManager UiLockManager => context.Find<UiLockManager>() ?? context.Add(new UiLockManager(context));
    }
}
