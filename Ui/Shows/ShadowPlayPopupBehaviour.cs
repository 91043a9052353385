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

/// <summary>A lamp behind a sheet, and Pell's hands before it: a sandwich gets away, somebody follows it, and it comes back.</summary>
public sealed class ShadowPlayPopupBehaviour : PopupOf<ShadowPlay>
{
    private const float SceneTime = 3.2f,
        Far = 460,
        Dusk = 120,
        Edge = -126;
    private static readonly Vector4 Shadow = Tint.Of(0x2A1630, .94f),
        Night = Tint.Of(0x1E1626),
        Light = Tint.Of(0xFFC46A);
    private static readonly (string Picture, float Size, bool ToTheRight, string Line)[] Scenes =
    [
        ("icons/lunch", 150, true, "SHOW_1"),
        ("art/surveyor", 300, true, "SHOW_2"),
        ("icons/delver", 170, false, "SHOW_3"),
    ];

    private ShadowPlay? _play;
    private Image _actor = null!;
    private Label _line = null!;
    private Slider _time = null!;

    protected override Vector4 Veil => Night;

    protected override void Build(UiBuilder ui)
    {
        ui.Part<Image>("Light", Place.Center(1500, 1000), i => (i.Picture, i.Color, i.Catches) = (ui.Picture("art/glow"), Light, false));
        ui.Box("Sheet", Place.Center(920, 460, 0, 40), sheet =>
            _actor = sheet.Part<Image>("Actor", Place.Bottom(20, 300, 300), i => (i.KeepAspect, i.Catches, i.Color) = (true, false, Shadow))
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
        _time.Value = 0;
        _time.ValueTo(1, SceneTime * Scenes.Length).Ease(Ease.Linear);
        Start(Perform());
    }

    private IEnumerator<Wait> Perform()
    {
        foreach (var (picture, size, toTheRight, line) in Scenes)
        {
            _actor.Picture = new UiBuilder(Object).Picture(picture);
            _actor.Rect.Size = new(size);
            LocalizationBehaviour.Handle(_line, line);
            float from = toTheRight ? -Far : Far;
            var walk = Host.Animate(0, 1, SceneTime, t => Step(t, from), _actor).Ease(Ease.Linear);
            yield return Wait.Until(() => walk.Ended);
        }
        End(isWhole: true);
    }

    /// <summary>Hops as it goes, out of the dark and back into it.</summary>
    private void Step(float t, float from)
    {
        float x = from * (1 - 2 * t);
        _actor.Rect.AnchoredPosition = new(x, 20 + 36 * MathF.Abs(MathF.Sin(t * 5 * MathF.PI)));
        _actor.Color = Shadow with { W = Shadow.W * Math.Clamp((Far - MathF.Abs(x)) / Dusk, 0, 1) };
        _actor.Rect.LocalScale = new(from < 0 ? 1 : -1, 1, 1);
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
