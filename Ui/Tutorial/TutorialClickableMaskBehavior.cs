using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>
/// Darkens the screen but for a hole round one thing, and lets taps through there only, to buttons as well as to the world. The
/// object itself is the hole; four dark pieces around it reach beyond any window.
/// </summary>
public sealed class TutorialClickableMaskBehavior : Component
{
    /// <summary>Between the thing and the ring, and what the ring's picture covers outside the hole.</summary>
    private const float Margin = 10,
        RingRoom = 12,
        Far = 4000;
    private const float _defaultMaskAlpha = .62f;

    private readonly List<Image> _maskImages = [];
    private SceneObject? _referenceSourceMaskedArea;
    private RectTransform _rect = null!;
    private Image _ring = null!;

    /// <summary>Whether the lesson only advises: whatever else is tapped is as good.</summary>
    public bool IsAdvice { get; set; }

    /// <summary>Else they go through everywhere.</summary>
    public bool TakesTaps
    {
        set
        {
            foreach (var image in _maskImages)
                image.Catches = value && !IsAdvice;
        }
    }

    protected override void OnCreate()
    {
        _rect = (RectTransform)Transform;
        Object.With(ui =>
        {
            _ring = ui.Piece("hole", Place.Fill());
            _ring.Catches = false;
            Side(ui, new(0, 0), new(0, 1), new(1, .5f), new(Far, 4 * RingRoom));
            Side(ui, new(1, 0), new(1, 1), new(0, .5f), new(Far, 4 * RingRoom));
            Side(ui, new(0, 1), new(1, 1), new(.5f, 0), new(2 * Far, Far));
            Side(ui, new(0, 0), new(1, 0), new(.5f, 1), new(2 * Far, Far));
        });
    }

    /// <summary>Takes taps from the edge of the hole on, but is seen only from where the ring ends.</summary>
    private void Side(UiBuilder ui, Vector2 from, Vector2 to, Vector2 pivot, Vector2 size)
    {
        var side = ui.Fill(Inks.Dim with { W = _defaultMaskAlpha }, new Place(from, to, pivot, Vector2.Zero, size));
        side.Outset = -RingRoom;
        side.Object.Add<TapArea>(t => t.Tapped = Answer);
        _maskImages.Add(side);
    }

    /// <summary>Somebody has tapped beside it: here is what is meant.</summary>
    private void Answer() => Host.Animate(0, 1, .35f, t => _ring.Transform.LocalScale = new(1 + .12f * MathF.Sin(MathF.PI * t)), _ring);

    /// <param name="newArea">null: a closed hole in the middle</param>
    public void SetMask(SceneObject? newArea)
    {
        _referenceSourceMaskedArea = newArea;
        Object.Active = true;
        SetMaskArea();
    }

    public void SetInvisible(bool value)
    {
        foreach (var image in _maskImages)
            image.Alpha = value ? 0 : _defaultMaskAlpha;
        _ring.Alpha = value ? 0 : 1;
    }

    public void HideMask()
    {
        _referenceSourceMaskedArea = null;
        Object.Active = false;
    }

    // in every frame: what is pointed at may move, and so may the camera
    protected override void LateUpdate()
    {
        if (_referenceSourceMaskedArea != null)
            SetMaskArea();
    }

    private void SetMaskArea()
    {
        float scale = _rect.Parent!.WorldScale.X;
        var area = Seen.In(_referenceSourceMaskedArea);
        _ring.Object.Active = area != null;
        foreach (var image in _maskImages)
            image.Outset = area == null ? 0 : -RingRoom;
        var middle = area?.Middle ?? Host.Get<Application>().Size / 2;
        var size = area is { } seen ? seen.Size / scale + new Vector2(2 * Margin) : Vector2.Zero;
        _rect.Set(new Place(Vector2.Zero, Vector2.Zero, new(.5f), Whole(middle / scale), Whole(size)));
    }

    private static Vector2 Whole(Vector2 v) => new(MathF.Round(v.X), MathF.Round(v.Y / 2) * 2);

    /// <summary>What the hand stands beside, so that it does not cover what it points at.</summary>
    public RectTransform Hole => _rect;
}
