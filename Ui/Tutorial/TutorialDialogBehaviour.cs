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

/// <summary>A lesson has said its piece.</summary>
public readonly record struct OnTutorialDialogClosedEvent : IEvent;

/// <summary>
/// What lessons say: a bubble with a face at one of nine places of the window or anywhere between them, or the round of the game in
/// pictures. On the corner of the bubble is the way out of the lesson.
/// </summary>
public sealed class TutorialDialogBehaviour : ThornEngineBehavior<PresentationContext>
{
    public enum ShowTypeEnum
    {
        DIALOG,
        GAME_LOOP,
    }

    public enum GraphicsAdditionalEnum
    {
        NONE,
        CAMERA_DRAG,
        CAMERA_ZOOM,
    }

    /// <summary>Three columns from the right, three rows from below.</summary>
    public enum BubblePositionEnum
    {
        BOTTOM_RIGHT,
        BOTTOM_CENTER,
        BOTTOM_LEFT,
        MIDDLE_RIGHT,
        MIDDLE_CENTER,
        MIDDLE_LEFT,
        TOP_RIGHT,
        TOP_CENTER,
        TOP_LEFT,
        CUSTOM_PERCENTAGE = 100,
    }

    private static readonly Vector2 Margin = new(120, 100),
        MarginWhenTall = new(60, 152);

    private States _mainAnimator = null!;
    private Group _canvasGroup = null!;
    private Image _dialogHolder = null!,
        _gameLoopHolder = null!,
        _graphicsCameraDrag = null!,
        _graphicsCameraZoom = null!,
        _face = null!;
    private Label _bubbleText = null!;
    private (
        ShowTypeEnum Type,
        IReadOnlyList<string> Body,
        GraphicsAdditionalEnum Graphics,
        BubblePositionEnum Position,
        Vector2 Custom
    ) _shown;
    private float _delay;
    private bool _isClosing;

    /// <summary>The picture of who speaks next.</summary>
    public string Face { get; set; } = "icons/maud";

    /// <summary>The player wants no more of this lesson.</summary>
    public Action? Left { get; set; }

    /// <summary>What may be pressed whatever else a lesson holds back.</summary>
    public SceneObject WayOut { get; private set; } = null!;

    protected override void OnCreate()
    {
        _canvasGroup = Object.Add<Group>(g => g.Alpha = 0);
        _mainAnimator = Object.Add<States>(s => s.Set = StateSets.Dialog);
        Object.With(ui =>
        {
            _dialogHolder = ui.Piece("bubble", Place.Center(500, 176), b =>
            {
                _face = b.Icon(Face, Place.Left(18, 104, 104));
                _bubbleText = b.Label("", Styles.Story with { Size = 32, Least = 22 }, TextPlace(hasPicture: false));
                _graphicsCameraDrag = b.Icon("icons/lesson-drag", Place.Right(24, 96, 96));
                _graphicsCameraZoom = b.Icon("icons/lesson-zoom", Place.Right(24, 96, 96));
                WayOut = b.Close(Place.Corner(Vector2.One, new(-12, 28), new(56, 56)), () => Left?.Invoke()).Object;
            });
            _gameLoopHolder = ui.Piece("bubble", Place.Center(500, 140), b =>
            {
                string[] round = ["icons/dig", "icons/tallies", "icons/wagon", "icons/lunch"];
                for (int i = 0; i < round.Length; i++)
                    b.Icon(round[i], Place.Left(36 + i * 112, 88, 88));
            });
        });
        ForceCloseAll();
        Host.Get<Application>().SizeChanged += Arrange;
    }

    protected override void OnDestroy() => Host.Get<Application>().SizeChanged -= Arrange;

    // ---- what lessons may ask for

    /// <param name="bodyLoca">the keys of what is said; the first one is shown</param>
    /// <param name="customBubblePositionPercentage">0, 0 is the upper left place, 1, 1 the lower right one</param>
    /// <param name="delay">seconds until it comes</param>
    public void Init(
        ShowTypeEnum showType,
        IReadOnlyList<string> bodyLoca,
        GraphicsAdditionalEnum graphicsAdditional,
        BubblePositionEnum bubblePosition,
        Vector2 customBubblePositionPercentage,
        float delay
    )
    {
        _shown = (showType, bodyLoca, graphicsAdditional, bubblePosition, customBubblePositionPercentage);
        (_isClosing, _delay) = (false, delay);
        HideAllHolders();
        Object.Active = true;
        if (delay <= 0)
            Show();
    }

    /// <summary>What is closed already stays so.</summary>
    public void Close()
    {
        if (!Object.Active || _isClosing)
            return;
        TriggerEventAsync(new OnTutorialDialogClosedEvent());
        _isClosing = true;
        _mainAnimator.Play("DialogClose");
    }

    public void ForceCloseAll()
    {
        Object.Active = false;
        HideAllHolders();
    }

    // ---- how it shows it

    public void Show()
    {
        _mainAnimator.Play(_canvasGroup.Alpha > 0 ? "DialogSwitch" : "DialogOpen");
        _dialogHolder.Object.Active = _shown.Type == ShowTypeEnum.DIALOG;
        _gameLoopHolder.Object.Active = _shown.Type == ShowTypeEnum.GAME_LOOP;
        _face.Picture = Host.Get<Assets>().Get<Picture>(Face);
        Arrange();
        if (_shown.Body.Count > 0)
            LocalizationBehaviour.Handle(_bubbleText, _shown.Body[0]).UseSmart = true;
        _bubbleText.Rect.Set(TextPlace(_shown.Graphics != GraphicsAdditionalEnum.NONE));
        _graphicsCameraDrag.Object.Active = _shown.Graphics == GraphicsAdditionalEnum.CAMERA_DRAG;
        _graphicsCameraZoom.Object.Active = _shown.Graphics == GraphicsAdditionalEnum.CAMERA_ZOOM;
    }

    /// <summary>Between the face and the picture.</summary>
    private static Place TextPlace(bool hasPicture) => Place.Fill(144, 20, hasPicture ? 128 : 28, 24);

    private void Arrange() => SetBubblePosition(_shown.Position, _shown.Custom);

    /// <summary>A tall window is full above and has room below.</summary>
    public void SetBubblePosition(BubblePositionEnum bubblePosition, Vector2 customBubblePositionPercentage)
    {
        bool tall = WindowShape.IsTall(Host);
        int number = (int)bubblePosition,
            row = tall && number / 3 == 2 ? 0 : number / 3;
        var share =
            bubblePosition == BubblePositionEnum.CUSTOM_PERCENTAGE
                ? new(customBubblePositionPercentage.X, 1 - customBubblePositionPercentage.Y)
                : new Vector2(1 - number % 3 / 2f, row / 2f);
        foreach (var holder in new[] { _dialogHolder, _gameLoopHolder })
            holder.Rect.Set(
                new Place(share, share, share, (tall ? MarginWhenTall : Margin) * (Vector2.One - 2 * share), holder.Rect.SizeDelta)
            );
    }

    private void HideAllHolders()
    {
        foreach (var holder in new[] { _dialogHolder, _gameLoopHolder })
            holder.Object.Active = false;
    }

    protected override void Update()
    {
        if (_isClosing)
        {
            if (_mainAnimator.CurrentName == "Close")
                ForceCloseAll();
            return;
        }
        if (_delay <= 0)
            return;
        _delay -= Host.Clock.Delta;
        if (_delay <= 0)
            Show();
    }
}
