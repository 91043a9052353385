/*
 * Tells whether one kind of lock condition holds for a given value, and announces when that may
 * have changed. Of pairs each kind with a test on the model and with the event that can change its
 * result. IsUnlocked runs the test and, at its first failure, registers for that event. Each such
 * event then triggers a UiLockConditionChangedEvent that carries only the kind, so whoever hears
 * it has to ask IsUnlocked again with its own value.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Player;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Locks;

/// <summary>
/// One kind of condition. It begins to listen with its first "not yet", and then tells whenever the answer may have changed.
/// </summary>
public sealed class UiLockCondition
{
    private readonly PresentationContext _context;
    private readonly UiLockConditionEnum _kind;
    private readonly Func<IGameModelContext, string, bool> _isUnlocked;
    /// <summary>
    /// Null for the kind none, and null again once it has been used; that is what limits the
    /// listening to one registration.
    /// </summary>
    private Action<UiLockCondition>? _listen;

    private UiLockCondition(
        PresentationContext context,
        UiLockConditionEnum kind,
        Func<IGameModelContext, string, bool> isUnlocked,
        Action<UiLockCondition>? listen
    )
    {
        _context = context;
        _kind = kind;
        _isUnlocked = isUnlocked;
        _listen = listen;
    }

    internal static UiLockCondition Of(PresentationContext context, UiLockConditionEnum kind)
    {
        // The condition is passed to the listener as an argument, since it does not exist yet when
        // the lambda is made.
        UiLockCondition When<TEvent>(Func<IGameModelContext, string, bool> open)
            where TEvent : IEvent => new(context, kind, open, static c => Listen<TEvent>(c));
        // The kind none never opens and has no event to wait for; a kind without a case throws.
        // Numeric kinds compare with "at least": for tile_destroyed, a value of "30" opens when
        // two islands stand at 20 and 10, because progress is summed over the islands. A
        // quest_active lock also counts a completed quest, so finishing the quest does not close
        // it.
        return kind switch
        {
            UiLockConditionEnum.none => new(context, kind, static (_, _) => false, null),
            UiLockConditionEnum.player_level => When<PlayerModel.PlayerModelLevelChangedEvent>(
                static (m, value) => Is(value, level => m.PlayerModelReadOnly.Level >= level)
            ),
            UiLockConditionEnum.quest_completed => When<QuestModel.QuestCompletedEvent>(
                static (m, value) => Is(value, id => m.QuestsModelReadOnly.IsQuestCompleted(new(id)))
            ),
            UiLockConditionEnum.quest_active => When<QuestModel.QuestCompletedEvent>(
                static (m, value) =>
                    Is(value, id => m.QuestsModelReadOnly.IsQuestUnlocked(new(id)) || m.QuestsModelReadOnly.IsQuestCompleted(new(id)))
            ),
            UiLockConditionEnum.material_gained => When<MaterialsModel.MaterialChangedEvent>(
                static (m, value) => Is(value, id => m.MaterialsModelReadOnly.GetAllMaterials().Exists(x => x.Id == id))
            ),
            UiLockConditionEnum.inventory_material_gained => When<MaterialsModel.MaterialChangedEvent>(
                static (m, _) =>
                    m
                        .MaterialsModelReadOnly.GetAllMaterials()
                        .Exists(x => m.Definitions.GetMaterialDefinition(x.Id)?.IsShowInInventory() == true)
            ),
            UiLockConditionEnum.tile_destroyed => When<MapIslandData.MapProgressChangedEvent>(
                static (m, value) =>
                    Is(value, count => m.MapModelReadOnly.GetMapIslandsReadOnlyDatas().Sum(i => i.CurrentProgress) >= count)
            ),
            UiLockConditionEnum.tutorial_sequence_completed => When<OnTutorialSequenceCompleted>(
                static (m, value) => m.TutorialModelReadOnly.IsTutorialSequenceCompleted(new(value))
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(kind), kind, null),
        };
    }

    /// <summary>What is no number never opens.</summary>
    private static bool Is(string value, Func<int, bool> reached) => int.TryParse(value, out int number) && reached(number);

    /// <summary>
    /// The content of the event is ignored. It only says that asking again is worthwhile.
    /// </summary>
    private static void Listen<TEvent>(UiLockCondition condition)
        where TEvent : IEvent => condition._context.EventAggregator.Register<TEvent>(_ => condition.TriggerChangedEvent());

    public bool IsUnlocked(string value)
    {
        // Nothing is remembered here, so each call tests the current model. A condition that holds
        // at the first question returns before it registers for anything.
        if (_isUnlocked(_context.GameModelContext, value))
            return true;
        // The registration does not depend on the value, so one is enough for all locks that share
        // this condition.
        _listen?.Invoke(this);
        _listen = null;
        return false;
    }

    public void TriggerChangedEvent() => _context.EventAggregator.Trigger(new UiLockConditionChangedEvent(_kind));
}
