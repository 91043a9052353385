using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Game.Sandbox.Sounds;
using Quarrymoor.World.Interface.Animators;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Game.Sandbox;

/// <summary>
/// The sandbox: a level with people to lead, and panels that change its light while one looks. It knows nothing of the game, and keeps
/// nothing.
/// </summary>
public static class SandboxScenes
{
    public const string Master = "SandboxMaster",
        Interface = "SandboxInterface";

    /// <summary>The levels by their numbers, from the first on.</summary>
    public static readonly IReadOnlyList<(string Name, string Mood)> Levels =
    [
        ("Day", Mood.Act1Day),
        ("Evening", Mood.Act1Evening),
        ("Night", Mood.Act3Night),
    ];

    /// <summary>The level after those: no place, but all that can be heard.</summary>
    public const string SoundScene = "Sounds";

    private const int LoadingOrder = 100,
        PanelOrder = 10;

    public static void Begin(Host host, DataFolder folder)
    {
        host.Get<Application>().DataFolder = folder;
        var scenes = host.Get<SceneList>();
        scenes.Register(Master, BuildMaster);
        scenes.Register(Interface, root => root.AddCanvas("Panels", PanelOrder, SandboxPanels.Build));
        foreach (var (name, mood) in Levels)
            scenes.Register(name, root => root.Add<SandboxLevel>(l => l.Mood = mood));
        scenes.Register(SoundScene, static root => root.Add<SoundBox>());
        scenes.Load(Master);
    }

    private static void BuildMaster(SceneObject root)
    {
        var master = root.Add<MasterSceneHandler>();
        root.AddCanvas("Loading", LoadingOrder, ui =>
        {
            master.LoadingCanvas = ui.Part<Group>("Screen", Place.Fill(), null, screen =>
            {
                screen.Fill(Inks.Dim with { W = 1 }, Place.Fill(-2));
                master.TapText = screen.Label("", Styles.Heading with { Color = Inks.Cream }, Place.Center(600, 60, 0, 40), Align.Center);
                master.LoadingSlider = screen.Bar(Resource.Lampstones.Bar, Place.Center(440, 32, 0, -30));
            });
            var fade = master.LoadingCanvas.Object.Add<UICustomAnimatorAlpha>(a =>
                (a.TargetCanvasGroup, a.Start, a.End) = (master.LoadingCanvas, 1, 0)
            );
            master.LoadingFadeAnimator = root.Add<UICustomAnimatorPlayer>();
            master.LoadingFadeAnimator.TargetList.Add(fade);
        });
    }
}
