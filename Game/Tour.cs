using System.Diagnostics;
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Model.Location;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World;

namespace Quarrymoor.Game;

/// <summary>Plays by itself, through the same pointer as a person, and saves a picture of each moment.</summary>
public sealed class Tour : Component
{
    /// <summary>Whoever stands still that long does not arrive any more.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    private readonly ScriptedDevices _hand = new();
    private Routine _play = null!;
    private long _lastPicture = Stopwatch.GetTimestamp();
    private int _pictures;

    public DesktopWindow Window { get; set; } = null!;
    public string Folder { get; set; } = "";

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
        if (Host.Get<Application>().Quitting || !_play.Ended && !isStuck) return;
        Host.Log.Error($"The tour ended after {_pictures} pictures.");
        Host.Get<Application>().End();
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
        yield return Arrive("gatehouseyard");
        yield return HearOut("a greeting");
        Save("the yard");
        yield return Dig(5, 1);
        yield return Tap(OnGround(1, 5, .6f));
        yield return HearOut("Maud, asked again");
        yield return Dig(7, 2);
        yield return Dig(9, 1);
        yield return Use(9, 0, "a chest", "chestsign", static t => t.IsOpened);
        yield return Use(10, 1, "the lever", "lever", static t => t.IsEnabled);
        yield return Wait.For(1.5);
        yield return Tap(OnGround(5, 11));
        yield return Wait.For(2.5);
        Save("on the way out");
        yield return Arrive("heathersteps");
        Save("the steps");
        Host.Get<Application>().End();
    }

    private PresentationContext Game => ThornEngineBehavior<PresentationContext>.Context;

    private Routine Arrive(string location) => Start(Arriving(location));
    private IEnumerator<Wait> Arriving(string location)
    {
        yield return Wait.Until(() => Game.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() && view.GetLocationId().Id == location);
        yield return Wait.For(1.5);
    }

    private Routine HearOut(string name) => Start(Listening(name));
    private IEnumerator<Wait> Listening(string name)
    {
        yield return Wait.Until(Game.PopupManager.IsVisible<SpeechPopupBehaviour>);
        yield return Wait.For(2);
        Save(name);
        while (Game.PopupManager.IsVisible<SpeechPopupBehaviour>())
        {
            yield return Tap(Find(LocalizationProvider.Translate("SPEECH_NEXT")));
            yield return Wait.For(.5);
        }
    }

    private Routine Dig(int x, int z) => Start(Digging(x, z));
    private IEnumerator<Wait> Digging(int x, int z)
    {
        var stone = Game.LocationInitializerManagerBehaviour!.Model!.GetTileSessionData(new($"stone{x}x{z}"))!;
        yield return Tap(OnGround(x, z, .5f));
        yield return Wait.For(.5);
        Save($"to the stone at {x}, {z}");
        yield return Wait.Until(() => stone.IsDestroyed);
        yield return Wait.For(.4);
        Save("struck");
        yield return Wait.For(1);
    }

    private Routine Use(int x, int z, string name, string tile, Func<TileSessionData, bool> isDone) => Start(Using(x, z, name, tile, isDone));
    private IEnumerator<Wait> Using(int x, int z, string name, string tile, Func<TileSessionData, bool> isDone)
    {
        var record = Game.LocationInitializerManagerBehaviour!.Model!.GetTileSessionData(new(tile))!;
        yield return Tap(OnGround(x, z, .3f));
        yield return Wait.Until(() => isDone(record));
        yield return Wait.For(.7);
        Save(name);
    }

    private void Save(string name)
    {
        Window.Save(Path.Combine(Folder, $"{++_pictures} {name}.png"));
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

    /// <summary>Where a cell is seen, so far above its ground.</summary>
    private Vector2 OnGround(int x, int z, float above = 0)
    {
        float ground = LocationModel.GridYToWorld(Game.LocationInitializerManagerBehaviour!.Model!.PathfindingModel.GetGridHeight(x, z));
        var point = Host.Get<Cameras>().Main!.ToScreen(new(x, ground + above, z));
        return new(point.X, point.Y);
    }

    private Vector2 Find(string text)
    {
        foreach (var canvas in Host.Get<Canvases>().All)
            if (canvas.Object.AllBelow<Label>().Find(l => l.Text == text) is { } label) return label.Rect.Center;
        throw new InvalidOperationException($"\"{text}\" is not shown.");
    }
}
