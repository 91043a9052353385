using System.Numerics;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Client.Texts;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World;

namespace Quarrymoor.Game;

/// <summary>Plays by itself, through the same pointer as a person, and saves a picture of each moment.</summary>
public sealed class Tour : Component
{
    private readonly ScriptedDevices _hand = new();
    private int _pictures;

    public DesktopWindow Window { get; set; } = null!;
    public string Folder { get; set; } = "";

    protected override void OnCreate()
    {
        var input = Host.Get<InputState>();
        (input.Pointer, input.Keyboard) = (_hand, _hand);
        Start(Play());
    }

    private IEnumerator<Wait> Play()
    {
        yield return Wait.Until(() => Host.Get<SceneList>().IsLoaded(GameScenes.Start));
        yield return Wait.Frame;
        Save("the start");
        yield return Wait.Until(() => Host.Get<SceneList>().IsLoaded(Constants.TUTORIAL_SCENE));
        yield return Wait.For(.5);
        Save("the terms");
        yield return Tap(Find(LocalizationProvider.Translate("GUI303")));
        yield return Wait.For(.5);
        Save("loading");
        yield return Wait.Until(() => Host.Get<Cameras>().Main != null);
        yield return Wait.For(1);
        Save("the yard");
        yield return Tap(Find("Where to begin?"));
        yield return Wait.For(.5);
        Save("Maud explains");
        yield return Tap(Find("Good"));
        yield return Wait.For(.4);
        yield return Tap(OnGround(new(5, 0, 4)));
        yield return Wait.For(.6);
        Save("walking");
        yield return Wait.For(1.5);
        yield return Tap(OnGround(new(7, .75f, 2)));
        yield return Wait.Until(() => Host.Root.GetBelow<Yard>()!.Ground.Block(7, 2) == null);
        yield return Wait.For(.06);
        Save("digging");
        yield return Wait.For(1.5);
        Save("dug");
        Host.Get<Application>().End();
    }

    private void Save(string name) => Window.Save(Path.Combine(Folder, $"{++_pictures} {name}.png"));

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

    private Vector2 OnGround(Vector3 point) => Host.Get<Cameras>().Main!.ToScreen(point) is var p ? new(p.X, p.Y) : default;

    private Vector2 Find(string text)
    {
        foreach (var canvas in Host.Get<Canvases>().All)
            if (canvas.Object.AllBelow<Label>().Find(l => l.Text == text) is { } label) return label.Rect.Center;
        throw new InvalidOperationException($"\"{text}\" is not shown.");
    }
}
