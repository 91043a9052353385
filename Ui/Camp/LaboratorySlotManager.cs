/*
 * Keeps a list of ready recipes that nobody has looked at, and announces its changes. The
 * behaviour does the work: it registers with the manager when it is created, and refreshes the
 * list whenever a slot changes and on its low-priority updates. Others ask the manager, which
 * passes their calls on to the behaviour registered last.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Camp;

/// <summary>Tells the rest of the interface whether a recipe of the laboratory is ready that nobody has looked at.</summary>
public sealed class LaboratorySlotManager : IDisposable
{
    public LaboratorySlotManagerBehaviour? ActiveBehaviour { get; private set; }
    /// <summary>
    /// While no behaviour is registered nothing counts as unseen, so the answer is true.
    /// </summary>
    public bool IsAllSlotsSeen => ActiveBehaviour?.IsAllSlotsSeen ?? true;

    public void RegisterBehaviour(LaboratorySlotManagerBehaviour behaviour) => ActiveBehaviour = behaviour;

    public void SetSeenSlots() => ActiveBehaviour?.SetSeenSlots();

    public void Dispose() => ActiveBehaviour?.Dispose();
}

/// <summary>Looks for recipes whose time has come, also when nothing else happens.</summary>
public sealed class LaboratorySlotManagerBehaviour : ThornEngineBehavior<PresentationContext>, IDisposable
{
    public readonly record struct LaboratorySlotSeenChangedEvent : IEvent;

    /// <summary>A kettle can be used again.</summary>
    public readonly record struct LaboratorySlotRestedEvent : IEvent;

    /// <summary>
    /// Ids come in through Refresh and go out only through SetSeenSlots.
    /// </summary>
    private readonly List<LaboratorySlotId> _unseenReadySlots = [];
    /// <summary>
    /// How many slots had no time lock at the last look. It starts at 0, so the first look that
    /// finds such a slot triggers the event.
    /// </summary>
    private int _rested;

    public bool IsAllSlotsSeen => _unseenReadySlots.Count == 0;

    protected override void OnCreate()
    {
        Context.LaboratorySlotManager.RegisterBehaviour(this);
        RegisterEvent<LaboratorySlotModel.LaboratorySlotChangedEvent>(OnChanged);
    }

    public void Dispose() => UnregisterEvent<LaboratorySlotModel.LaboratorySlotChangedEvent>(OnChanged);

    protected override void OnDestroy() => Dispose();

    protected override void Update()
    {
        if (UpdateState.LowestPriorityPrimeUpdate)
            Refresh();
    }

    private void OnChanged(LaboratorySlotModel.LaboratorySlotChangedEvent _) => Refresh();

    /// <summary>The player has looked; what is ready and was not shown to them comes back.</summary>
    public void SetSeenSlots()
    {
        // Emptied before the event, so that whoever hears it and asks IsAllSlotsSeen gets true.
        _unseenReadySlots.Clear();
        TriggerEvent(new LaboratorySlotSeenChangedEvent());
    }

    public void Refresh()
    {
        var model = Context.GameModelContext.LaboratorySlotModelReadOnly;
        var slots = model.GetSlots();
        int rested = 0;
        for (int i = 0; i < slots.Count; i++)
            rested += model.IsLockedByTime(slots[i]) ? 0 : 1;
        // Only a rise counts: from 1 to 2 triggers the event, from 2 to 1 is merely stored, so
        // that the next rise is noticed again.
        if (rested > _rested)
            TriggerEvent(new LaboratorySlotRestedEvent());
        _rested = rested;
        for (int i = 0; i < slots.Count; i++)
        {
            // The look into the list keeps a waiting recipe from being announced again on every
            // refresh.
            if (slots[i].IsRecipePresented || _unseenReadySlots.Contains(slots[i].DefinitionId) || model.IsLockedByTime(slots[i]))
                continue;
            _unseenReadySlots.Add(slots[i].DefinitionId);
            TriggerEvent(new LaboratorySlotSeenChangedEvent());
        }
    }
}

public static class LaboratorySlotContext
{
    extension(PresentationContext context)
    {
        public LaboratorySlotManager LaboratorySlotManager =>
            context.Find<LaboratorySlotManager>() ?? context.Add(new LaboratorySlotManager());
    }
}
