/*
 * Drives one marker with two bubbles, an icon and a text, of which Show switches on one at most.
 * Init binds it to an actor and subscribes to events; ShowFirstText starts the lines of the
 * actor's current state, and Next moves through them, called by Update when the reading time is
 * over or by the text bubble itself. After the last line the icon returns, if a quest or the state
 * gives one. A state or quest change normally lets the line being read finish, and otherwise
 * refreshes the icon at once.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Input;
using Quarrymoor.World.Markers;
using Quarrymoor.World.Screens;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Actors;

/// <summary>
/// The bubble over somebody's head: how they feel, that a quest leads to them, or what they say in passing, each line for as long as
/// it takes to read. What they say in a popup is none of its business.
/// </summary>
public sealed class SpeechBubbleMarkerBehaviour : MarkerBaseBehaviour
{
    private const float TextWidth = 340;
    private static readonly Vector3 OverHead = new(0, 1.4f, 0);

    public static readonly Template<SpeechBubbleMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/SpeechBubble", root =>
    {
        var marker = root.Add<SpeechBubbleMarkerBehaviour>();
        marker.Holder = new UiBuilder(root)
            .Box("Holder", Place.Center(0, 0), holder =>
            {
                marker.BubbleIconHolder = holder.Bubble(
                    "Icon",
                    new(64, 60),
                    b => marker.IconImage = b.Part<Image>("Icon", Place.Center(40, 40), i => (i.KeepAspect, i.Catches) = (true, false)),
                    marker.OnIconClick
                );
                marker.BubbleTextHolder = holder.Bubble(
                    "Text",
                    new(TextWidth, 80),
                    b => marker.Text = b.Label("", Styles.Body, Place.Fill(20, 10, 20, 12), Align.Center),
                    marker.Next
                );
            })
            .Object;
        return marker;
    });

    private Transform _originalOwnerTransform = null!;
    private IReadOnlyLocationModel _locationModel = null!;
    private IReadOnlyActorModel _actorModel = null!;
    private LocationActorBehaviour _locationActor = null!;
    /// <summary>
    /// _listens is true from Init until the first OnDestroy and keeps the unregistering from
    /// running twice. _executedByPlayer is kept because later lines, started by the timer, must
    /// pass the same flag to LookAt as the first.
    /// </summary>
    private bool _listens,
        _textVisibilityTimerRunning,
        _executedByPlayer;
    private float _textVisibilityTimer;
    /// <summary>
    /// Index of the line being shown; -1 means none yet, so that the step to the next line lands on
    /// 0.
    /// </summary>
    private int _currentText = -1;

    private SceneObject Holder { get; set; } = null!;
    private Image BubbleIconHolder { get; set; } = null!;
    private Image BubbleTextHolder { get; set; } = null!;
    private Image IconImage { get; set; } = null!;
    private Label Text { get; set; } = null!;

    /// <summary>
    /// Looked up anew at each call, so it follows the session data; null when the actor has no
    /// state. The location's definitions must be loaded by then.
    /// </summary>
    private LocationActorStateDefinition? CurrentState =>
        _actorModel.SessionData.State is { } id ? _locationModel.LocationDefinitions!.GetLocationActorStateDefinition(id) : null;
    public bool IsSpeaking => _textVisibilityTimerRunning;

    private static int Lines(LocationActorStateDefinition? state) => state?.Payload.ActorStateSpeeches.Count ?? 0;

    // ---- its life

    public SpeechBubbleMarkerBehaviour Init(
        Transform originalOwnerTransform,
        IReadOnlyLocationModel locationModel,
        IReadOnlyActorModel actorModel,
        LocationActorBehaviour locationActor
    )
    {
        _originalOwnerTransform = originalOwnerTransform;
        _locationModel = locationModel;
        _actorModel = actorModel;
        _locationActor = locationActor;
        _listens = true;
        // State changes come through the location's own aggregator, the other events through
        // RegisterEvent; OnDestroy has to undo each in the same place.
        locationModel.GetEventAggregator().Register<ActorModel.ActorStateChangedEvent>(OnActorStateChanged);
        RegisterEvent<OnScreenChangedEvent>(OnScreenChanged);
        RegisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        RegisterEvent<QuestObjectiveModel.QuestObjectiveChangedEvent>(OnQuestObjectiveChanged);
        RegisterEvent<QuestStepModel.QuestStepCompletedEvent>(OnQuestStepCompleted);
        RegisterEvent<LocationInitializerManagerBehaviour.LocationVisionChangedEvent>(OnLocationVisionChanged);
        RegisterEvent<ActorActionMove.ActorNPCActionMoveEvent>(OnActorNPCActionMove);
        // Both bubbles share one LeavesFree, and each must carry an InSight component.
        var free = new LeavesFree(Host, locationModel);
        foreach (var bubble in (ReadOnlySpan<Image>)[BubbleIconHolder, BubbleTextHolder])
            bubble.Get<InSight>()!.Spares = free.Fill;
        UpdateOwnerByState();
        ShowIconOrNothing(CurrentState);
        return this;
    }

    /// <summary>With its owner, who may go before the bubble was ever seen.</summary>
    public void Remove()
    {
        // Called by hand to end the subscriptions even if the marker never became active; should
        // destroying the marker lead here again, _listens makes the second call do nothing.
        OnDestroy();
        DestroyMarker();
    }

    protected override void OnDestroy()
    {
        // This also covers a marker destroyed before Init, whose _locationModel is still null.
        if (!_listens)
            return;
        _listens = false;
        _locationModel.GetEventAggregator().Unregister<ActorModel.ActorStateChangedEvent>(OnActorStateChanged);
        UnregisterEvent<OnScreenChangedEvent>(OnScreenChanged);
        UnregisterEvent<QuestsModel.QuestActiveChangedEvent>(OnQuestActiveChanged);
        UnregisterEvent<QuestObjectiveModel.QuestObjectiveChangedEvent>(OnQuestObjectiveChanged);
        UnregisterEvent<QuestStepModel.QuestStepCompletedEvent>(OnQuestStepCompleted);
        UnregisterEvent<LocationInitializerManagerBehaviour.LocationVisionChangedEvent>(OnLocationVisionChanged);
        UnregisterEvent<ActorActionMove.ActorNPCActionMoveEvent>(OnActorNPCActionMove);
    }

    protected override void Update()
    {
        if (!_textVisibilityTimerRunning)
            return;
        _textVisibilityTimer -= Host.Clock.Delta;
        if (_textVisibilityTimer <= 0)
            Next();
    }

    // ---- what it shows

    public void Hide() => Show(null);

    private void Show(Image? bubble)
    {
        // Only a bubble that was off pops up, from half size to full in .2 seconds; going from one
        // line to the next leaves the scale alone.
        if (bubble is { Object.Active: false })
        {
            bubble.Rect.LocalScale = new(.5f);
            bubble.Rect.ScaleTo(1, .2f).Ease(Ease.OutBack);
        }
        // Null matches neither bubble and turns both off. The timer is not touched here, so a line
        // still counting down would later call Next and show a bubble again.
        BubbleIconHolder.Object.Active = bubble == BubbleIconHolder;
        BubbleTextHolder.Object.Active = bubble == BubbleTextHolder;
    }

    private void ShowIconOrNothing(LocationActorStateDefinition? state)
    {
        // A quest leading to this actor wins over the emoticon of its state; an EmoticonRaw of 0
        // means there is none.
        if (Context.GameModelContext.QuestsModelReadOnly.IsQuestBubbleShown(_actorModel.SessionData.LocationActorDefinitionId))
            IconImage.Picture = Context.AssetManager.GetSpriteAtlas("quest", "missing");
        else if (state is { Payload.EmoticonRaw: not 0 })
            IconImage.Picture = Context.AssetManager.GetActorEmoticonSprite(state.Payload.Emoticon);
        else
        {
            Hide();
            return;
        }
        Show(BubbleIconHolder);
    }

    private void RefreshVisibilityInFOW()
    {
        // The tile is that of the current anchor, not always the actor's own, so the anchor must
        // be set first. A position of 3.6 falls on tile 4. Switching the holder leaves the choice
        // between icon and text intact.
        var at = GetOwnerPosition();
        Holder.Active = !Context.IngameManager.IsTileInFow((int)MathF.Round(at.X), (int)MathF.Round(at.Z));
    }

    private void UpdateOwnerByState()
    {
        // A state may hang the bubble over another object by naming its position; if no component
        // is found there, the error is logged and the bubble stays over the actor.
        var anchor = _originalOwnerTransform;
        if (CurrentState?.Payload.BubbleTarget is { } target)
        {
            if (_locationModel.LocationPresentationModel.GetLocationObjectByPosition(target) is Component other)
                anchor = other.Transform;
            else
                Log.Error("Cannot show bubble on correct position, transform not found!");
        }
        SetOwnerTransform(anchor, true, OverHead);
        RefreshVisibilityInFOW();
    }

    // ---- what they say

    public void ShowFirstText(bool executedByPlayer)
    {
        _executedByPlayer = executedByPlayer;
        UpdateOwnerByState();
        _currentText = -1;
        if (CurrentState is { } state && Lines(state) > 0)
            ShowNextText(state);
        else
            ShowIconOrNothing(CurrentState);
    }

    private void ShowNextText(LocationActorStateDefinition state)
    {
        // With three lines the index runs from -1 to 0, 1, 2 and would then wrap to 0. The state
        // must have at least one line, or the remainder divides by zero.
        _currentText = (_currentText + 1) % Lines(state);
        var line = state.Payload.ActorStateSpeeches[_currentText];
        // A line without a LocaId shows its manual input between # signs.
        Say(string.IsNullOrEmpty(line.LocaId) ? $"#{line.ManualInput}#" : LocalizationProvider.SmartTranslate(line.LocaId));
        _locationActor.LookAt(line, _executedByPlayer);
    }

    private void Say(string text)
    {
        Text.Text = text;
        // The text has to be set before it is measured. A wanted width of 10 gives a bubble 64
        // wide, 200 gives 241, and anything from 340 up gives 381.
        var size = Text.Wanted(TextWidth);
        BubbleTextHolder.Rect.Size = new(MathF.Max(64, MathF.Min(size.X, TextWidth) + 41), size.Y + 26);
        Show(BubbleTextHolder);
        (_textVisibilityTimerRunning, _textVisibilityTimer) = (true, text.TimeToRead());
    }

    private void Next()
    {
        // With two lines, index 0 is below 1 and leads on to the second; index 1 is not, so the
        // speech ends and the icon takes over.
        if (CurrentState is { } state && _currentText < Lines(state) - 1)
        {
            ShowNextText(state);
            return;
        }
        (_currentText, _textVisibilityTimerRunning) = (-1, false);
        ShowIconOrNothing(CurrentState);
    }

    /// <summary>The line that is being read is the last one.</summary>
    private void EndAfterThisLine()
    {
        // The index is put beyond any real count, so Next finds no further line and ends the
        // speech, even when the new state has lines of its own. Those wait for ShowFirstText.
        if (_textVisibilityTimerRunning)
            _currentText = int.MaxValue - 1;
        else
            ShowIconOrNothing(CurrentState);
    }

    // ---- what happens around it

    private void OnActorStateChanged(ActorModel.ActorStateChangedEvent e)
    {
        if (e.Actor != _actorModel.SessionData || !_locationActor.Alive())
            return;
        UpdateOwnerByState();
        // Without a state the line is not read to its end: stopping the timer first makes
        // EndAfterThisLine replace it at once.
        if (CurrentState == null)
            _textVisibilityTimerRunning = false;
        EndAfterThisLine();
    }

    /// <summary>
    /// The quest handlers do not check which quest changed; ShowIconOrNothing asks again whether
    /// this actor has a quest bubble.
    /// </summary>
    private void OnQuestActiveChanged(QuestsModel.QuestActiveChangedEvent _) => EndAfterThisLine();

    private void OnQuestObjectiveChanged(QuestObjectiveModel.QuestObjectiveChangedEvent _) => EndAfterThisLine();

    private void OnQuestStepCompleted(QuestStepModel.QuestStepCompletedEvent _) => EndAfterThisLine();

    private void OnScreenChanged(OnScreenChangedEvent e)
    {
        if (e.ToScreen == ScreenEnum.InGame)
            return;
        // Stopped before hiding, or Update would run the line out and bring a bubble back on the
        // other screen.
        _textVisibilityTimerRunning = false;
        Hide();
    }

    private void OnLocationVisionChanged(LocationInitializerManagerBehaviour.LocationVisionChangedEvent _) => RefreshVisibilityInFOW();

    /// <summary>
    /// The mover is not checked: the bubble may hang over somebody else's position, and the test is
    /// simply repeated for its own anchor.
    /// </summary>
    private void OnActorNPCActionMove(ActorActionMove.ActorNPCActionMoveEvent _) => RefreshVisibilityInFOW();

    /// <summary>
    /// Counts as a click on the actor itself, even while the bubble hangs over another object.
    /// </summary>
    private void OnIconClick() => TriggerEvent(new InputControllerBehaviour.ClickOnActorEvent(_locationActor));
}
