using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game;
using Quarrymoor.Model.Location;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Dials;
using Quarrymoor.Ui.Speech;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World;
using Quarrymoor.World.Location;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Evening;

/// <summary>
/// Somebody with two eyes and a finger: looks before each tap, reads what is new, and answers whatever opens. Their time is the game's, too.
/// </summary>
internal sealed class Person(Playing game, Action<string> show)
{
    /// <summary>What a slow machine draws in a second: enough for whoever only wants it to go on.</summary>
    private const double Frame = 1 / 15.0;
    private const double LookTime = 3, WordsAMinute = 200;
    /// <summary>Seconds without anything new after which nobody waits for more.</summary>
    private const double Calm = .8;

    /// <summary>What leads on, the most welcome first.</summary>
    private static readonly string[] Answers = ["SPEECH_NEXT", "SIGN_READ", "TAKE_IT", "LOCK_TRY", "GUI303", "COMIC_SKIP"];

    public static readonly bool Debug = Environment.GetEnvironmentVariable("SAVES") != null;
    private readonly HashSet<string> _read = [];
    private readonly HashSet<string> _seen = [];
    private string _code = "";

    public int Taps { get; private set; }
    public int Words { get; private set; }

    public PresentationContext Screen => game.Presentation;
    public LocationInitializerManagerBehaviour? View =>
        Screen.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() ? view : null;
    public IReadOnlyLocationModel Place => View!.Model!;

    /// <summary>What opened, one after the other, without anything to do between.</summary>
    public Action<IReadOnlyList<string>> Answered { get; init; } = static _ => { };

    // ---- time

    public void Pass(double seconds)
    {
        for (double t = 0; t < seconds; t += Frame) game.Host.RunFrame(Frame);
    }

    public void Until(Func<bool> holds, double seconds = 30)
    {
        for (double t = 0; !holds(); t += Frame)
        {
            if (t > seconds) throw new TimeoutException($"Not reached within {seconds} s. {string.Join('\n', game.Run.Errors)}");
            game.Host.Continuations.Await();
            game.Host.RunFrame(Frame);
        }
    }

    /// <summary>Nobody reads the same words twice.</summary>
    private void Read(SceneObject what)
    {
        int words = what.AllBelow<Label>().Where(l => l.Object.ActiveInTree && _read.Add(l.Text))
            .Sum(static l => l.Text.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Count(static w => w.Any(char.IsLetter)));
        Words += words;
        Pass(words * 60 / WordsAMinute);
    }

    // ---- the finger

    public void Tap(SceneObject what)
    {
        Pass(LookTime);
        Tap(((RectTransform)what.Transform).Center);
    }

    private void Tap(Vector2 point)
    {
        Taps++;
        game.Run.Tap(point);
        Pass(.3);
    }

    /// <summary>A button by its text or its picture.</summary>
    public void Press(string name) => Tap(game.Run.Shown(LocalizationProvider.Translate(name) is var text && text != "" ? text : name));

    /// <summary>Something of the place, or somebody there.</summary>
    public void Use(string name, string code = "")
    {
        _code = code;
        Pass(LookTime);
        if (View is not { } view) return;
        var aim = new Aim(view, name);
        if (aim.Point is null)
        {
            aim.LookThere();
            Pass(.3);
        }
        if (Debug && aim.Point is null) { show($"no {name}"); if (view.Model!.GetTileSessionData(new(name))?.ReferenceToTile is LocationTileBaseBehaviour t) foreach (var c in t.Object.AllBelow<Collider>()) Console.WriteLine($"    {c.Object.Path} {c.Object.Transform.Position} {c.Object.ActiveInTree} aims {view.Model.GetPositionWorld(new Quarrymoor.Model.Values.TileId(name))}"); }
        if (Debug && aim.Point is null)
            for (float above = 0; above < 1.2f; above += .2f)
            {
                var point = aim.Middle + new Vector2(0, above * 48);
                var (from, direction) = view.Camera.Ray(point);
                Console.WriteLine($"        {point} {string.Join(",", game.Host.Get<InterfaceInput>().HitsAt(point).Select(h => h.Path))} - {game.Host.Get<Colliders>().Nearest(from, direction, ~(1 << Quarrymoor.World.Location.Visuals.ProjectConstants.SceneryLayer))?.Collider.Object.Path}");
            }
        if (Debug) Console.WriteLine($"      {name} {aim.Point} {aim.Middle}");
        Tap(aim.Point ?? aim.Middle);
        Settle();
        if (Debug && View is { } v) Console.WriteLine($"         stands at {Space.Cell(v.Player!.Transform.Position)}");
    }

    // ---- what comes by itself

    /// <summary>Waits until nothing happens any more. Whatever opens is read and answered, and a hand that points is followed.</summary>
    public void Settle()
    {
        List<string> opened = [];
        for (double calm = 0; calm < Calm; calm += Frame)
        {
            game.Host.RunFrame(Frame);
            game.Host.Continuations.Await();
            bool isBusy = View is { } view && (!view.QueueManager.PlayerActionQueue.IsEmpty()
                || view.QueueManager.AggregateAllRunningActions().Exists(static a => !a.IsSkippable()));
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
                    opened.Add(popup.GetType().Name.Replace("PopupBehaviour", ""));
                    Answer(popup);
                }
            }
            if (isBusy) calm = 0;
        }
        if (opened.Count > 0) Answered(opened);
    }

    private void Follow(TutorialSequenceBehaviour lesson)
    {
        Pass(1.5);
        if (Screen.TutorialManager.GetTutorialMask().Object is not { ActiveInTree: true } hole) return;
        if (_seen.Add(lesson.SequenceId)) show(lesson.SequenceId);
        Tap(hole);
    }

    private void Answer(PopupBehaviour popup)
    {
        Pass(1.5);
        string name = popup.GetType().Name.Replace("PopupBehaviour", "");
        if (_seen.Add(name)) show(name);
        Read(popup.Object);
        if (popup is CombinationLockPopupBehaviour) TurnWheels(popup);
        if (!popup.IsVisible || popup.IsClosing) return;
        if (Answers.Select(a => Find(popup, LocalizationProvider.Translate(a))).FirstOrDefault(static b => b != null) is { } button)
            Tap(button);
        else if (popup.Object.Descendants().FirstOrDefault(static o => o.Name == "icons/close" && o.ActiveInTree) is { } close) Tap(close);
        else
        {
            Pass(2);
            game.Host.Log.Write(LogKind.Warning, $"{name} can't be answered.");
            popup.OnClosePopup();
        }
        Pass(.5);
    }

    private static SceneObject? Find(PopupBehaviour popup, string text) =>
        popup.Object.AllBelow<Label>().Find(l => l.Text == text && l.Object.ActiveInTree)?.Object;

    /// <summary>A tap on the upper half of a wheel brings the next number.</summary>
    private void TurnWheels(PopupBehaviour popup)
    {
        foreach (var (wheel, digit) in popup.Object.AllBelow<NumberColumnBehaviour>().Zip(_code))
            while (wheel.GetValue() != digit - '0')
            {
                game.Run.Tap(wheel.Rect.Center + new Vector2(0, 8));
                Pass(.5);
            }
    }
}
