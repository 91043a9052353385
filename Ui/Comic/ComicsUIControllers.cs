using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Comic;

/// <summary>
/// One picture of the story: five drawings of 1280 × 720 on top of one another, the first one at the back. They are drawn a little
/// larger than the screen, so that none shows its edge when it moves.
/// </summary>
public abstract class BaseComicsUIController(string name)
{
    private const int Layers = 5;
    private const float Room = 1.04f,
        WidthWhenTall = 720,
        HeightWhenTall = 560,
        MiddleWhenTall = 120;

    private Image _mainPanel = null!;
    private GraphController _animGraphController = null!;

    /// <summary>What waits for its part.</summary>
    private readonly List<RectTransform> _deactivateComponents = [];
    private readonly List<Image> _layers = [];

    internal RectTransform Picture { get; private set; } = null!;

    internal void Build(UiBuilder ui) =>
        _mainPanel = ui.Part<Image>(
                name,
                Place.Fill(-2),
                p => (p.Color, p.Catches) = (Vector4.Zero, false),
                panel =>
                {
                    panel.Object.Add<Mask>();
                    panel.Box("Picture", Place.Center(Canvas.Reference.X, Canvas.Reference.Y), room =>
                        Picture = room.Box("Layers", Place.Fill(), picture =>
                        {
                            for (int i = 1; i <= Layers; i++)
                            {
                                var layer = picture.Image($"comic/{name}-{i}", Place.Fill());
                                layer.Catches = false;
                                _layers.Add(layer);
                            }
                            Add(picture);
                        })
                    );
                    _animGraphController = Picture.Object.Add<GraphController>(g => g.Address = $"Animations/Comic/{name}");
                }
            )
            .Tall(new Place(new(0, .5f), new(1, .5f), new(.5f), new(0, MiddleWhenTall), new(4, HeightWhenTall)), Cover);

    /// <summary>All that lies below the picture in a tall window, or above it.</summary>
    internal static Place BesideWhenTall(float above) =>
        new(new(0, .5f), new(1, .5f), new(.5f, 1 - above), new(0, MiddleWhenTall + (above - .5f) * HeightWhenTall), new(4, 2000));

    /// <summary>In a tall window the middle of the picture is as wide as the window, and the caption stands below it.</summary>
    private void Cover(bool tall)
    {
        var size = _mainPanel?.Rect.Size ?? Canvas.Reference;
        float scale = tall ? size.X / WidthWhenTall : MathF.Max(size.X / Canvas.Reference.X, size.Y / Canvas.Reference.Y);
        Picture.Parent!.LocalScale = new(scale * Room);
    }

    protected virtual void Add(UiBuilder picture) { }

    protected void WaitsForItsPart(RectTransform component) => _deactivateComponents.Add(component);

    internal void Initialize() => DeactivateComponentsOnStart();

    protected virtual void DeactivateComponentsOnStart()
    {
        foreach (var component in _deactivateComponents)
            component.Object.Active = false;
    }

    internal void Activate() => _mainPanel.Object.Active = true;

    internal void Deactivate() => _mainPanel.Object.Active = false;

    internal virtual void EnterAnimation()
    {
        Activate();
        Rest(Picture);
        foreach (var layer in _layers)
        {
            Rest(layer.Rect);
            (layer.Color, layer.Fill) = (Vector4.One, 1);
        }
        PlayAnimation();
    }

    internal void PlayAnimation() => _animGraphController.Send("ComicsOnStartPartAnimation", Picture);

    /// <summary>The last showing may have been left in the middle of a movement.</summary>
    private static void Rest(RectTransform part)
    {
        part.AnchoredPosition = Vector2.Zero;
        part.LocalScale = Vector3.One;
        part.LocalRotation = Quaternion.Identity;
    }

    internal virtual void ExitAnimation()
    {
        _animGraphController.Stop();
        foreach (var layer in _layers)
            _mainPanel.Host.Get<Tweens>().Kill(layer.Object);
        _mainPanel.Host.Get<Tweens>().Kill(Picture.Object);
        Deactivate();
    }

    internal virtual void ResetBottomBorder() { }
}

/// <summary>The only picture that is still there while the next one comes: one falls into it.</summary>
public sealed class ComicsIntroUIController() : BaseComicsUIController("intro")
{
    private const float DEFAULT_BORDER_SIZE = 2;

    private RectTransform _bottomBorder = null!;

    protected override void Add(UiBuilder picture)
    {
        var border = picture.Fill(
            Tint.Of(0x24161C),
            new Place(Vector2.Zero, new(1, 0), new(.5f, 0), Vector2.Zero, new(0, DEFAULT_BORDER_SIZE))
        );
        (border.Catches, _bottomBorder) = (false, border.Rect);
    }

    internal override void ResetBottomBorder() => _bottomBorder.Height = DEFAULT_BORDER_SIZE;
}

public sealed class WorkshopUIController() : BaseComicsUIController("workshop");

public sealed class DiscoveryUIController() : BaseComicsUIController("discovery");

public sealed class ParcelUIController() : BaseComicsUIController("parcel");

public sealed class JourneyUIController() : BaseComicsUIController("journey");

public sealed class DepartureUIController() : BaseComicsUIController("departure");

public sealed class ArrivalUIController() : BaseComicsUIController("arrival");

/// <summary>The pictures in the order of the story.</summary>
public sealed class ScreenUIManager
{
    public ComicsIntroUIController IntroUIController { get; } = new();
    public WorkshopUIController WorkshopUIController { get; } = new();
    public DiscoveryUIController DiscoveryUIController { get; } = new();
    public ParcelUIController ParcelUIController { get; } = new();
    public JourneyUIController JourneyUIController { get; } = new();
    public DepartureUIController DepartureUIController { get; } = new();
    public ArrivalUIController ArrivalUIController { get; } = new();

    private BaseComicsUIController[] All =>
        [
            IntroUIController,
            WorkshopUIController,
            DiscoveryUIController,
            ParcelUIController,
            JourneyUIController,
            DepartureUIController,
            ArrivalUIController,
        ];

    internal void Build(UiBuilder ui)
    {
        foreach (var part in All)
            part.Build(ui);
        // what turns cannot be cut at an edge: in a tall window these lie over it
        foreach (float above in new[] { 0f, 1f })
            ui.Fill(Inks.Dim with { W = 1 }, Place.Center(0, 0)).Tall(BaseComicsUIController.BesideWhenTall(above)).Catches = false;
    }

    internal void Initialize()
    {
        foreach (var part in All)
            part.Initialize();
    }

    internal void End()
    {
        foreach (var part in All)
            part.ExitAnimation();
    }
}
