using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game;
using Quarrymoor.Model.Location;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Dials;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Pet;
using Quarrymoor.Ui.Shows;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Evening;

/// <summary>
/// Somebody with two eyes and one finger: looks before each tap, reads what is new, and answers whatever opens. Their time is the game's,
/// too.
/// </summary>
/// <param name="show">is told of what they see for the first time</param>
internal sealed class Person(Playing game, Action<string> show)
{
    /// <summary>What a slow machine draws: quick to reckon for a long evening.</summary>
    private const double Frame = 1 / 15.0;
    private const double LookTime = 3,
        WordsAMinute = 200;

    /// <summary>Seconds without anything new after which nobody waits for more.</summary>
    private const double Calm = .8;

    /// <summary>Seconds after which something is wrong that still goes on.</summary>
    private const double Patience = 300;

    /// <summary>What leads on, the most welcome first.</summary>
    private static readonly string[] Answers =
    [
        "SPEECH_NEXT",
        "SIGN_READ",
        "QUEST_THANK_YOU",
        "TAKE_IT",
        "SPIRIT_COME_IN",
        "LOCK_TRY",
        "GUI303",
        "GUI245",
        "GUI246",
        "SHOP_NOT_NOW",
    ];

    private readonly HashSet<string> _read = [],
        _seen = [];
    private string _code = "";

    public int Taps { get; private set; }
    public int Words { get; private set; }

    private Host Host => game.Host;
    public PresentationContext Screen => game.Presentation;
    public LocationInitializerManagerBehaviour? View =>
        Screen.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() ? view : null;
    public IReadOnlyLocationModel Place => View!.Model!;

    /// <summary>What has opened by itself, one after the other, with nothing to do between.</summary>
    public Action<IReadOnlyList<string>> Answered { get; init; } = static _ => { };

    /// <summary>What stands before them, each time they look at it.</summary>
    public Action<PopupBehaviour> Looks { get; init; } = static _ => { };

    // ---- time

    public void Pass(double seconds)
    {
        for (double t = 0; t < seconds; t += Frame)
            Host.RunFrame(Frame);
    }

    public void Until(Func<bool> holds, double seconds = 30)
    {
        for (double t = 0; !holds(); t += Frame)
        {
            if (t > seconds)
                throw new TimeoutException($"Not reached within {seconds} s. {string.Join('\n', game.Run.Errors)}");
            Host.Continuations.Await();
            Host.RunFrame(Frame);
        }
    }

    /// <summary>Nobody reads the same words twice.</summary>
    private void Read(SceneObject what)
    {
        int words = what.AllBelow<Label>()
            .Where(l => l.Object.ActiveInTree && _read.Add(l.Text))
            .Sum(static l => l.Text.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Count(static w => w.Any(char.IsLetter)));
        Words += words;
        Pass(words * 60 / WordsAMinute);
    }

    // ---- the finger

    private void Tap(Vector2 point)
    {
        Taps++;
        game.Run.Tap(point);
        Pass(.3);
    }

    public void Tap(SceneObject what)
    {
        Pass(LookTime);
        if (what.Alive())
            Tap(((RectTransform)what.Transform).Center);
    }

    /// <summary>A button by its text.</summary>
    public void Press(string key)
    {
        if (!TryPress(key))
            throw new InvalidOperationException($"Nobody can press {LocalizationProvider.Translate(key)}.");
    }

    public bool TryPress(string key)
    {
        if (Host.Get<Canvases>().All.Reverse().Select(c => Button(c.Object, key)).FirstOrDefault(static b => b != null) is not { } there)
            return false;
        Tap(there);
        return true;
    }

    /// <summary>To another screen. Something may open just when the finger comes down: it is answered, and they try again.</summary>
    public void Travel(string key, Func<bool> isThere)
    {
        for (int i = 0; !isThere(); i++)
        {
            Settle();
            if (i > 5)
                throw new TimeoutException($"{LocalizationProvider.Translate(key)} leads nowhere.");
            if (!isThere())
                TryPress(key);
            Pass(1);
            Until(() => !game.Has<LoadingPopupBehaviour>());
        }
        Settle();
    }

    /// <summary>The same by the name that lessons know it by, if it is there and can be pressed.</summary>
    public bool TryPressNamed(string name)
    {
        if (Named(name) is not { } there)
            return false;
        Tap(there);
        return true;
    }

    /// <summary>The first in reading order.</summary>
    public SceneObject? Named(string name) =>
        Host
            .Root.AllBelow<ReferencableBehaviour>()
            .FindAll(r => r.GetReferenceGuid() == name && r.Object.ActiveInTree && r.Object.Get<Button>()?.Interactable != false)
            .OrderByDescending(static r => r.Transform.Position.Y)
            .ThenBy(static r => r.Transform.Position.X)
            .FirstOrDefault()
            ?.Object;

    /// <summary>Something of the place, or somebody there.</summary>
    /// <param name="code">if it asks for one</param>
    public void Use(string name, string code = "")
    {
        Pass(LookTime);
        Settle();
        if (View is not { } view)
            return;
        var aim = new Aim(view, name);
        if (aim.Point is null)
        {
            aim.LookThere();
            Pass(.3);
        }
        _code = code;
        Tap(aim.Point ?? aim.Middle);
        Settle();
    }

    /// <summary>Nothing lies over it, and it is not in the dark.</summary>
    public bool Sees(string name)
    {
        var aim = new Aim(View!, name);
        if (aim.Point != null)
            return true;
        aim.LookThere();
        Pass(.3);
        return aim.Point != null;
    }

    // ---- what comes by itself

    /// <summary>Waits until nothing happens any more. Whatever opens is read and answered, and a hand that points is followed.</summary>
    public void Settle()
    {
        List<string> opened = [];
        double patience = Host.Clock.RealTime + Patience;
        for (double calm = 0; calm < Calm; calm += Frame)
        {
            if (Host.Clock.RealTime > patience)
                throw new TimeoutException($"It does not come to rest: {string.Join(", ", opened)}.");
            Host.RunFrame(Frame);
            bool isBusy =
                View is { } view
                && (
                    !view.QueueManager.PlayerActionQueue.IsEmpty()
                    || view.QueueManager.AggregateAllRunningActions().Exists(static a => !a.IsSkippable())
                );
            if (Screen.TutorialManager.ActiveSequence is { } lesson)
            {
                isBusy = true;
                Follow(lesson);
            }
            else if (Screen.PopupManager.GetActualInstance() is { } popup)
            {
                isBusy = true;
                if (popup is not LoadingPopupBehaviour && !popup.IsClosing)
                {
                    opened.Add(NameOf(popup));
                    Answer(popup);
                }
            }
            if (isBusy)
                calm = 0;
        }
        if (opened.Count > 0)
            Answered(opened);
    }

    private void Follow(TutorialSequenceBehaviour lesson)
    {
        Pass(1.5);
        if (Screen.TutorialManager.GetTutorialMask().Object is not { ActiveInTree: true } hole)
            return;
        Remember(lesson.SequenceId);
        Tap(hole);
    }

    /// <summary>The first time is worth a picture.</summary>
    public void Remember(string moment)
    {
        if (_seen.Add(moment))
            show(moment);
    }

    private static string NameOf(PopupBehaviour popup) => popup.GetType().Name.Replace("PopupBehaviour", "");

    private void Answer(PopupBehaviour popup)
    {
        Pass(1.5);
        Remember(NameOf(popup));
        Looks(popup);
        Read(popup.Object);
        if (popup is CombinationLockPopupBehaviour)
            TurnWheels(popup);
        if (popup is PetDiscoveredPopupBehaviour && Button(popup.Object, "GUI246") != null)
            game.Run.Type("Bo");
        if (!popup.IsVisible || popup.IsClosing)
            return;
        if (popup is ShadowPlayPopupBehaviour)
            Until(() => !popup.IsVisible);
        // the first show of the day is still new
        else if (popup is OutOfEnergyPopupBehaviour && Button(popup.Object, "OUT_OF_ENERGY_SHOW") is { } play)
            Tap(play);
        else if (Answers.Select(a => Button(popup.Object, a)).FirstOrDefault(static b => b != null) is { } button)
            Tap(button);
        else if (popup.Object.Descendants().FirstOrDefault(static o => o.Name == "icons/close" && o.ActiveInTree) is { } close)
            Tap(close);
        else
            Pass(1);
        Pass(.5);
    }

    /// <summary>What can be pressed there and says that.</summary>
    public static SceneObject? Button(SceneObject within, string key)
    {
        string text = LocalizationProvider.Translate(key);
        // in a tall window some say it with their picture alone
        return within
            .AllBelow<Label>(inactive: true)
            .Where(l => l.Text == text)
            .Select(static l => l.Object.GetAbove<Button>())
            .FirstOrDefault(static b =>
                b is { Interactable: true, Object.ActiveInTree: true }
                && b.Host.Get<InterfaceInput>().HitsAt(b.Rect.Center) is [var top, ..]
                && top.GetAbove<Button>() == b
            )
            ?.Object;
    }

    /// <summary>A tap on the upper half of a wheel brings the next number.</summary>
    private void TurnWheels(PopupBehaviour popup)
    {
        foreach (var (wheel, digit) in popup.Object.AllBelow<NumberColumnBehaviour>().Zip(_code))
            while (wheel.GetValue() != digit - '0')
                Tap(wheel.Rect.Center + new Vector2(0, 8));
    }
}
