/*
 * Shows one daily task on a slip that follows the task's state. UpdateItem does the work: it reads
 * from the model whether the reward can be collected or has been, sets place and colour, and
 * replaces the contents. It runs when the window changes shape and when the model reports progress
 * or collection for this very task. The contents come from one of three holders, for a task in
 * progress, one that is done, and one that has been paid.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>One task on its slip: how far it is, its reward once it is done, and a stamp when that was taken.</summary>
public sealed class DailyTaskItemBehaviour : ThornEngineBehavior<PresentationContext>
{
    private DailyTaskSessionData _sessionData = null!;
    private DailyTaskDefinition _definition = null!;
    /// <summary>
    /// Place among the slips, from 0. In a wide window index 1 stands in the middle, with 0 and 2
    /// at 320 to either side.
    /// </summary>
    private int _index;
    /// <summary>
    /// The box with the current contents, null until the first update. It is kept so that the next
    /// update can remove it whole.
    /// </summary>
    private SceneObject? _state;

    /// <summary>
    /// The place given here is only a start; UpdateItem sets the real one from the index, the
    /// window and the state.
    /// </summary>
    internal static void Build(UiBuilder ui, DailyTaskSessionData task, int index) =>
        ui.PinnedSlip(Place.At(0, 0, 288, 368), slip =>
            slip.Object.Add<DailyTaskItemBehaviour>(i =>
                (i._sessionData, i._definition, i._index) = (
                    task,
                    Context.GameModelContext.Definitions.GetDailyTaskDefinition(task.DefinitionId)!,
                    index
                )
            )
        );

    protected override void OnCreate()
    {
        RegisterEvent<DailyTaskModel.OnDailyTaskCollectedEvent>(OnDailyTaskCollected);
        RegisterEvent<DailyTaskModel.OnDailyTaskIncreaseProgressAmountEvent>(OnDailyTaskIncreaseProgressAmount);
        // There is no first fill in this class: the slip stays blank until WindowShape calls
        // Changed or an event for this task arrives.
        Object.Add<WindowShape>(s => s.Changed = UpdateItem);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<DailyTaskModel.OnDailyTaskCollectedEvent>(OnDailyTaskCollected);
        UnregisterEvent<DailyTaskModel.OnDailyTaskIncreaseProgressAmountEvent>(OnDailyTaskIncreaseProgressAmount);
    }

    private void OnDailyTaskCollected(DailyTaskModel.OnDailyTaskCollectedEvent e)
    {
        // Every slip hears the events of all tasks, so each must check that its own is meant.
        if (e.DefinitionId == _definition.Id)
            UpdateItem(WindowShape.IsTall(Host));
    }

    private void OnDailyTaskIncreaseProgressAmount(DailyTaskModel.OnDailyTaskIncreaseProgressAmountEvent e)
    {
        if (e.DefinitionId == _definition.Id)
            UpdateItem(WindowShape.IsTall(Host));
    }

    /// <summary>
    /// In a tall window the slips are stacked 300 apart: index 0 starts at 36 and index 1 at 336,
    /// which leaves 30 between slips of 270. In a wide one they stand in a row, and a slip with a
    /// reward to collect is larger and hangs higher, to make room for its button.
    /// </summary>
    private void UpdateItem(bool tall)
    {
        var tasks = Context.GameModelContext.DailyTaskModelReadOnly;
        bool canCollect = tasks.CanCollect(_definition),
            isCollected = tasks.IsCollected(_definition.Id);
        ((RectTransform)Transform).Set(
            tall ? Place.Top(36 + 300 * _index, 598, 270)
            : canCollect ? Place.Top(40, 296, 440) with { Position = new((_index - 1) * 320, -40) }
            : Place.Top(0, 288, 368) with { Position = new((_index - 1) * 320, -(_index == 0 ? 62 : 54)) }
        );
        Object.Get<Image>()!.Color = canCollect ? Inks.Leads : Inks.White;
        // The old contents must go before new ones are made, or both would lie on the slip. Their
        // holder goes with them, so a new state never meets an old button.
        _state?.Destroy();
        Object.With(slip => _state = slip.Box("State", Place.Fill(), s => Fill(s, tall, canCollect, isCollected)).Object);
    }

    private void Fill(UiBuilder ui, bool tall, bool canCollect, bool isCollected)
    {
        var picture = ui.Part<Image>("Picture", tall ? Place.At(24, 34, 104, 104) : Place.Top(34, 108, 108), i =>
            (i.KeepAspect, i.Catches, i.Alpha) = (true, false, isCollected ? .45f : 1)
        );
        Context.AssetManager.SetCatalogSpriteAsync(picture, Context.AssetManager.GetDailyTaskSpritePath(_definition.Id));
        var name = ui.Label(
            "",
            Styles.Strong with
            {
                Color = isCollected ? Inks.SoftInk : Inks.Ink,
            },
            tall ? Place.At(146, 34, 420, 62) : Place.Top(150, 256, 62),
            tall ? Align.Left : Align.Center
        );
        LocalizationBehaviour.Handle(name, _definition.NameLocaKey, _definition.ProgressAmount);
        // Collected is tested first, as such a slip needs neither bar nor reward. The other two
        // share one Init because the collecting holder derives from the progress holder and
        // extends it.
        if (isCollected)
            ui.Object.Add<DailyTaskCompletedHolderBehaviour>().Init(ui, tall);
        else
            (canCollect ? ui.Object.Add<DailyTaskCollectRewardHolderBehaviour>() : ui.Object.Add<DailyTaskProgressHolderBehaviour>()).Init(
                ui,
                _sessionData,
                _definition,
                tall
            );
    }
}
