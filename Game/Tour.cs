using System.Diagnostics;
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Dials;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Game;

/// <summary>Plays a place by itself to its written end, through the same pointer as a person, and saves a picture of each moment.</summary>
public sealed class Tour : Component
{
    /// <summary>Whoever stands still that long does not arrive any more.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    /// <summary>Seconds without anything new after which nobody waits for more, and in which a tap must have shown some effect.</summary>
    private const double Calm = .7,
        Moment = .3;
    private static readonly string[] Answers = ["SPEECH_NEXT", "SIGN_READ", "QUEST_THANK_YOU", "TAKE_IT", "LOCK_TRY"];

    private readonly ScriptedDevices _hand = new();
    private Routine _play = null!;
    private long _lastPicture = Stopwatch.GetTimestamp();
    private int _pictures;
    private string _used = "";
    private bool _isOver;

    /// <summary>Takes the picture of a moment.</summary>
    public Action<string> Show { get; set; } = null!;

    /// <summary>Called once, whether the end of the place was reached or not.</summary>
    public Action Over { get; set; } = null!;

    /// <summary>It begins at some place, and nobody asks for the terms.</summary>
    public bool BeginsInPlace { get; set; }

    protected override void OnCreate()
    {
        var input = Host.Get<InputState>();
        (input.Pointer, input.Keyboard) = (_hand, _hand);
        _play = Start(Play());
    }

    /// <summary>A tour that breaks off or gets stuck is a failure, and never runs for ever.</summary>
    protected override void Update()
    {
        bool isStuck = Stopwatch.GetElapsedTime(_lastPicture) > Patience;
        if (_isOver || Host.Get<Application>().Quitting || !_play.Ended && !isStuck)
            return;
        if (isStuck)
            Save("stuck");
        Host.Log.Error($"The tour ended after {_pictures} pictures.");
        End();
    }

    private static PresentationContext Game => ThornEngineBehavior<PresentationContext>.Context;
    private static LocationInitializerManagerBehaviour? View =>
        Game?.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() ? view : null;

    private IEnumerator<Wait> Play()
    {
        if (!BeginsInPlace)
            yield return Start(Begin());
        yield return Wait.Until(() => View != null);
        yield return Start(Solve());
        End();
    }

    private void End()
    {
        _isOver = true;
        Over();
    }

    private IEnumerator<Wait> Begin()
    {
        yield return Wait.Until(() => Host.Get<SceneList>().IsLoaded(GameScenes.Start));
        yield return Wait.Frame;
        Save("the start");
        yield return Wait.Until(() => Host.Get<SceneList>().IsLoaded(Constants.TUTORIAL_SCENE));
        yield return Wait.For(.5);
        Save("the terms");
        yield return Tap(Find("GUI303")!.Value);
        yield return Wait.For(3);
        Save("the opening");
        Game.PopupManager.GetActualInstance()!.OnClosePopup();
        yield return Wait.For(.5);
        Save("loading");
    }

    // ---- a place

    private IEnumerator<Wait> Solve()
    {
        var (place, location) = (View!, View!.Model!);
        yield return Start(Settle());
        Save(place.GetLocationId().Id);
        foreach (var step in location.LocationDefinitions!.GetLocationDefinition().Payload.Solution ?? [])
        {
            if (step.From is { } stand)
                yield return Start(Use(stand.Id));
            yield return Start(Use(step.Name));
            // what can be moved, too, is taken with the first tap and turned with the next
            if (step.To == null && location.GetTileSessionData(new(step.Name)) is { IsDraggable: true, IsRotatable: true })
                yield return Start(Use(step.Name));
            if (step.To is { } goal)
                yield return Start(Use(goal.Id));
            Save(
                string.Join(
                    ' ',
                    new[] { step.Name, step.From is { } from ? $"from {from.Id}" : "", step.To is { } to ? $"to {to.Id}" : "" }.Where(
                        static w => w != ""
                    )
                )
            );
            if (View != place)
                yield break;
        }
    }

    /// <summary>Taps it and waits until nothing happens any more.</summary>
    private IEnumerator<Wait> Use(string name)
    {
        _used = name;
        var aim = new Aim(View!, name);
        if (aim.Point is null)
        {
            aim.LookThere();
            yield return Wait.For(Moment);
        }
        yield return Tap(aim.Point ?? aim.Middle);
        yield return Wait.For(Moment);
        yield return Start(Settle());
    }

    /// <summary>Whoever speaks is heard out, what is offered is taken, and a lesson is left: the way is known.</summary>
    private IEnumerator<Wait> Settle()
    {
        for (double calmSince = Host.Clock.Time; Host.Clock.Time - calmSince < Calm; )
        {
            yield return Wait.Frame;
            bool isBusy =
                View is not { } view
                || !view.QueueManager.PlayerActionQueue.IsEmpty()
                || view.QueueManager.AggregateAwaitedActions().Count > 0;
            if (Game.PopupManager.GetActualInstance() is { } popup)
            {
                isBusy = true;
                if (popup is not LoadingPopupBehaviour && !popup.IsClosing)
                    yield return Start(Answer(popup));
            }
            if (Game.TutorialManager.ActiveSequence is { } lesson)
            {
                isBusy = true;
                yield return Wait.For(1.5);
                Save(lesson.SequenceId);
                lesson.Leave();
            }
            if (isBusy)
                calmSince = Host.Clock.Time;
        }
    }

    private IEnumerator<Wait> Answer(PopupBehaviour popup)
    {
        yield return Wait.For(1.5);
        Save(popup.GetType().Name.Replace("PopupBehaviour", ""));
        if (popup is CombinationLockPopupBehaviour)
            yield return Start(TurnWheels(popup));
        if (Answers.Select(Find).FirstOrDefault(static p => p != null) is { } button)
            yield return Tap(button);
        else
            popup.OnClosePopup();
        yield return Wait.For(Moment);
    }

    /// <summary>A tap on the upper half of a wheel brings the next number.</summary>
    private IEnumerator<Wait> TurnWheels(PopupBehaviour popup)
    {
        string code = View!.Model!.LocationDefinitions!.GetLocationTileDefinition(new(_used))!.ValidCombinations![0];
        foreach (var (wheel, digit) in popup.Object.AllBelow<NumberColumnBehaviour>().Zip(code))
            while (wheel.GetValue() != digit - '0')
            {
                yield return Tap(wheel.Rect.Center + new Vector2(0, 8));
                yield return Wait.For(Moment);
            }
        Save(code);
    }

    // ---- the hand and the camera

    private void Save(string name)
    {
        Show($"{++_pictures} {name}");
        _lastPicture = Stopwatch.GetTimestamp();
    }

    /// <summary>A finger stays down for a moment.</summary>
    private Routine Tap(Vector2 point) => Start(Press(point));

    private IEnumerator<Wait> Press(Vector2 point)
    {
        _hand.Position = point;
        yield return Wait.Frame;
        _hand.Hold(PointerButton.Left, true);
        yield return Wait.For(.1);
        _hand.Hold(PointerButton.Left, false);
        yield return Wait.Frame;
    }

    private Vector2? Find(string key)
    {
        string text = LocalizationProvider.Translate(key);
        foreach (var canvas in Host.Get<Canvases>().All)
            if (canvas.Object.AllBelow<Label>().Find(l => l.Text == text) is { } label)
                return label.Rect.Center;
        return null;
    }
}
