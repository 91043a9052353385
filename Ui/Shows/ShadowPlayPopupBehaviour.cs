using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shows;

/// <param name="Ended">whether it was watched to its end</param>
public sealed record ShadowPlay(Action<bool> Ended) : IShownBy<ShadowPlayPopupBehaviour>;

/// <summary>A lamp behind a sheet, and Pell's hands before it: three shadows cross it, each with a line of its own.</summary>
public sealed class ShadowPlayPopupBehaviour : PopupOf<ShadowPlay>
{
    private const float SceneTime = 3.2f,
        Far = 460,
        Dusk = 120,
        Edge = -126;
    private static readonly Vector4 Shadow = Tint.Of(0x2A1630, .94f),
        Night = Tint.Of(0x1E1626),
        Light = Tint.Of(0xFFC46A);

    private ShadowPlay? _play;
    private Image _actor = null!;
    private Label _line = null!;
    private Slider _time = null!;

    protected override Vector4 Veil => Night;

    protected override void Build(UiBuilder ui)
    {
        ui.Part<Image>("Light", Place.Center(1500, 1000), i => (i.Picture, i.Color, i.Catches) = (ui.Picture("art/glow"), Light, false));
        ui.Box("Sheet", Place.Center(920, 460, 0, 40), sheet =>
            _actor = sheet.Part<Image>("Actor", Place.Bottom(0, 300, 300) with { Pivot = new(.5f) }, i =>
                (i.KeepAspect, i.Catches, i.Color) = (true, false, Shadow)
            )
        );
        // the edge of the stage, from behind which they look out: some have no feet
        ui.Fill(Night, new Place(new(0, .5f), new(1, .5f), new(.5f, 1), new(0, Edge), new(0, 2000))).Catches = false;
        ui.Fill(Shadow, new Place(new(0, .5f), new(1, .5f), new(.5f), new(0, Edge), new(0, 10))).Catches = false;
        _line = ui.Label("", Styles.Story with { Color = Inks.Cream }, Place.Bottom(96, 640, 60), Align.Center);
        _time = ui.Bar(Resource.Lampstones.Bar, Place.Bottom(60, 320, 14), small: true);
        ui.Close(Place.TopRight(16, 12, 64, 64), OnClosePopup);
    }

    protected override void Init(ShadowPlay play)
    {
        _play = play;
        var scenes = Repertoire.Next(Context.PrefsManager);
        Start(Perform(scenes));
    }

    /// <summary>By the clock on the wall: nobody sits three times as long before a machine that draws slowly.</summary>
    private IEnumerator<Wait> Perform(ShadowScene[] scenes)
    {
        double begin = Host.Clock.RealTime;
        foreach (var (number, scene) in scenes.Index())
        {
            _actor.Picture = new UiBuilder(Object).Picture(scene.Picture);
            _actor.Rect.Size = new(scene.Size);
            LocalizationBehaviour.Handle(_line, scene.Line);
            for (float t = 0; t < 1; )
            {
                t = Math.Clamp((float)((Host.Clock.RealTime - begin) / SceneTime) - number, 0, 1);
                Step(t, scene);
                _time.Value = (number + t) / scenes.Length;
                yield return Wait.Frame;
            }
        }
        End(isWhole: true);
    }

    /// <summary>Out of the dark and back into it.</summary>
    private void Step(float t, ShadowScene scene)
    {
        float side = scene.ToTheRight ? 1 : -1,
            x = side * Far * (2 * t - 1);
        float up = scene.Gait switch
        {
            Gait.Hops => 36 * MathF.Abs(MathF.Sin(t * 5 * MathF.PI)),
            Gait.Floats => 110 + 40 * MathF.Sin(t * 3 * MathF.PI),
            _ => 0,
        };
        _actor.Rect.AnchoredPosition = new(x, 20 + scene.Size / 2 + up);
        _actor.Color = Shadow with { W = Shadow.W * Math.Clamp((Far - MathF.Abs(x)) / Dusk, 0, 1) };
        _actor.Rect.LocalScale = new(side, 1, 1);
        // as far as it comes with so many turns
        _actor.Rect.LocalEuler = new(0, 0, scene.Gait == Gait.Rolls ? -x / (scene.Size * MathF.PI) * 360 : 0);
    }

    private void End(bool isWhole)
    {
        var play = _play;
        _play = null;
        OnClosePopup();
        play?.Ended(isWhole);
    }

    /// <summary>A tap is no wish to leave.</summary>
    protected override void OnTappedBeside() { }

    protected override void OnClose() => End(isWhole: false);
}
