using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Framework;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Tutorial;

public readonly record struct OnTutorialDialogClosedEvent : IEvent;

/// <summary>
/// The bubble in which somebody says what a lesson is about, with the way out of the lesson on its corner; or a picture of how the
/// game goes round, without words. It stands at one of nine places, or anywhere between two of them.
/// </summary>
public sealed class TutorialDialogBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum ShowTypeEnum { DIALOG, GAME_LOOP }
    public enum GraphicsAdditionalEnum { NONE, CAMERA_DRAG, CAMERA_ZOOM }
    public enum BubblePositionEnum
    {
        BOTTOM_RIGHT, BOTTOM_CENTER, BOTTOM_LEFT, MIDDLE_RIGHT, MIDDLE_CENTER, MIDDLE_LEFT, TOP_RIGHT, TOP_CENTER, TOP_LEFT, CUSTOM_PERCENTAGE = 100,
    }

    private static readonly Vector2 Size = new(500, 176);
    /// <summary>From the edges of the window: counters and signs stay free.</summary>
    private const float Aside = 24, Above = 96;

    private readonly Dictionary<BubblePositionEnum, Transform> _positionConfigs = [];
    private States _mainAnimator = null!;
    private Group _canvasGroup = null!;
    private SceneObject _dialogHolder = null!, _gameLoopHolder = null!, _graphicsCameraDrag = null!, _graphicsCameraZoom = null!;
    private Label _bubbleText = null!;
    private Image _face = null!;

    private ShowTypeEnum _showType;
    private IReadOnlyList<string> _bodyLoca = [];
    private GraphicsAdditionalEnum _graphicsAdditional;
    private BubblePositionEnum _bubblePosition;
    private Vector2 _customBubblePositionPercentage;
    private float _delay;
    private bool _isClosing;

    /// <summary>The picture of who speaks from now on.</summary>
    public string? Face { get; set; }
    /// <summary>The player wants no more of this lesson.</summary>
    public Action? Left { get; set; }
    /// <summary>What may be pressed whatever else a lesson holds back.</summary>
    public SceneObject WayOut { get; private set; } = null!;

    // ---- how it looks

    protected override void OnCreate()
    {
        _canvasGroup = Object.Add<Group>();
        _mainAnimator = Object.Add<States>(s => s.Set = StateSets.Dialog);
        Object.With(ui =>
        {
            _dialogHolder = ui.Piece("bubble", Place.Center(Size.X, Size.Y), BuildBubble).Object;
            _gameLoopHolder = ui.Piece("panel-plain", Place.Center(680, 120), static p => p.Pictures("icons/lunch", "icons/next", "icons/dig", "icons/next", "icons/tallies", "icons/next", "icons/spirit", "icons/next", "icons/lunch")).Object;
            _graphicsCameraDrag = ui.Piece("panel-plain", Place.Center(240, 88, 0, -144), static p => p.Pictures("icons/back", "art/hand", "icons/next")).Object;
            _graphicsCameraZoom = ui.Piece("panel-plain", Place.Center(240, 88, 0, -144), static p => p.Pictures("art/hand", "icons/plus", "art/hand")).Object;
        });
        HideAllHolders();
    }

    private void BuildBubble(UiBuilder ui)
    {
        _face = ui.Icon("icons/maud", Place.Left(20, 112, 112));
        _bubbleText = ui.Label("", Styles.Story with { Size = 32, Least = 22 }, Place.Fill(150, 20, 36, 20));
        WayOut = ui.Close(Place.Corner(Vector2.One, new(28, 28), new(56, 56)), () => Left?.Invoke()).Object;
    }

    /// <summary>Nine places between the edges of the parent; the dialog moves from one to the other.</summary>
    internal void AddPositions(UiBuilder ui)
    {
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                var edge = new Vector2(1 - column / 2f, row / 2f);
                var inward = (new Vector2(.5f) - edge) * 2 * (Size / 2 + new Vector2(Aside, Above));
                _positionConfigs[(BubblePositionEnum)(row * 3 + column)] = ui.Box("Position", new Place(edge, edge, new(.5f), inward, Vector2.Zero));
            }
    }

    // ---- showing

    public void Init(ShowTypeEnum showType, IReadOnlyList<string> bodyLoca, GraphicsAdditionalEnum graphicsAdditional, BubblePositionEnum bubblePosition, Vector2 customBubblePositionPercentage, float delay)
    {
        (_showType, _bodyLoca, _graphicsAdditional, _bubblePosition) = (showType, bodyLoca, graphicsAdditional, bubblePosition);
        (_customBubblePositionPercentage, _delay, _isClosing) = (customBubblePositionPercentage, delay, false);
        Object.Active = true;
        HideAllHolders();
        if (delay <= 0) Show();
    }

    public void Show()
    {
        PlayAnim(_canvasGroup.Alpha > 0 ? "DialogSwitch" : "DialogOpen");
        HideAllHolders();
        if (_showType == ShowTypeEnum.GAME_LOOP)
        {
            SetBubblePosition(BubblePositionEnum.MIDDLE_CENTER, default);
            _gameLoopHolder.Active = true;
            return;
        }
        _dialogHolder.Active = true;
        SetBubblePosition(_bubblePosition, _customBubblePositionPercentage);
        if (Face != null) _face.Picture = Host.Get<Assets>().Get<Picture>(Face);
        if (_bodyLoca.Count > 0) LocalizationBehaviour.Handle(_bubbleText, _bodyLoca[0]);
        _graphicsCameraDrag.Active = _graphicsAdditional == GraphicsAdditionalEnum.CAMERA_DRAG;
        _graphicsCameraZoom.Active = _graphicsAdditional == GraphicsAdditionalEnum.CAMERA_ZOOM;
    }

    public void SetBubblePosition(BubblePositionEnum bubblePosition, Vector2 customBubblePositionPercentage)
    {
        if (bubblePosition == BubblePositionEnum.CUSTOM_PERCENTAGE)
        {
            Vector3 from = _positionConfigs[BubblePositionEnum.TOP_LEFT].Position, to = _positionConfigs[BubblePositionEnum.BOTTOM_RIGHT].Position;
            Transform.Position = new(from.X + customBubblePositionPercentage.X * (to.X - from.X), from.Y + customBubblePositionPercentage.Y * (to.Y - from.Y), 0);
        }
        else if (GetBubblePositionTransform(InTallWindow(bubblePosition)) is { } place) Transform.Position = place.Position;
    }

    public Transform? GetBubblePositionTransform(BubblePositionEnum bubblePosition) => _positionConfigs.GetValueOrDefault(bubblePosition);

    /// <summary>A tall window is full above and has room below.</summary>
    private BubblePositionEnum InTallWindow(BubblePositionEnum position) =>
        Shape.IsTall(Host) && position is >= BubblePositionEnum.TOP_RIGHT and <= BubblePositionEnum.TOP_LEFT ? position - (BubblePositionEnum.TOP_RIGHT - BubblePositionEnum.BOTTOM_RIGHT) : position;

    // ---- closing

    public void Close()
    {
        if (!Object.Active || _isClosing) return;
        TriggerEventAsync(new OnTutorialDialogClosedEvent());
        PlayAnim("DialogClose");
        _isClosing = true;
    }

    public void ForceCloseAll()
    {
        Object.Active = false;
        HideAllHolders();
    }

    public void HideAllHolders() => _dialogHolder.Active = _gameLoopHolder.Active = _graphicsCameraDrag.Active = _graphicsCameraZoom.Active = false;

    public void PlayAnim(string name) => _mainAnimator.Play(name);

    protected override void Update()
    {
        if (_isClosing)
        {
            if (_mainAnimator.CurrentName == "Close") ForceCloseAll();
            return;
        }
        if (_delay > 0 && (_delay -= Host.Clock.Delta) <= 0) Show();
        // a window that has got another shape has other edges
        if (_dialogHolder.Active) SetBubblePosition(_bubblePosition, _customBubblePositionPercentage);
    }
}

internal static class PictureRows
{
    /// <summary>Pictures side by side, all of one size.</summary>
    public static void Pictures(this UiBuilder ui, params string[] pictures)
    {
        for (int i = 0; i < pictures.Length; i++)
        {
            float at = (i + .5f) / pictures.Length;
            ui.Icon(pictures[i], new Place(new(at, .5f), new(at, .5f), new(.5f), Vector2.Zero, new(56)));
        }
    }
}
