using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Interface;

/// <summary>
/// The root of a part of the interface, in units of a window of 1280 × 720 (720 × 1280 when it is higher than wide). Below it,
/// world positions are pixels of the screen.
/// </summary>
public sealed class Canvas : Component
{
    public static readonly Vector2 Reference = new(1280, 720);

    /// <summary>Larger ones lie on top; of equal ones the later.</summary>
    public int SortOrder { get; set; }

    /// <summary>Whether it takes taps.</summary>
    public bool HitTest { get; set; } = true;
    public float Scale { get; private set; } = 1;
    public RectTransform Rect => (RectTransform)Transform;

    protected override void OnCreate()
    {
        Object.Layer = SceneObject.InterfaceLayer;
        Host.Get<Application>().SizeChanged += Fit;
        Fit();
    }

    protected override void OnEnable() => Host.Get<Canvases>().Add(this);

    protected override void OnDisable() => Host.Get<Canvases>().Remove(this);

    protected override void OnDestroy() => Host.Get<Application>().SizeChanged -= Fit;

    private void Fit()
    {
        var size = Host.Get<Application>().Size;
        Scale = ScaleFor(size);
        Rect.Set(new Place(Vector2.Zero, Vector2.Zero, Vector2.Zero, Vector2.Zero, size / Scale));
        Rect.LocalScale = new(Scale, Scale, 1);
    }

    /// <summary>By height when the window is wider than the reference, else by width.</summary>
    public static float ScaleFor(Vector2 size)
    {
        var reference = size.Y > size.X ? new Vector2(Reference.Y, Reference.X) : Reference;
        return MathF.Min(size.X / reference.X, size.Y / reference.Y);
    }
}

/// <summary>All canvases from below to above, and the atlas that their pictures come from.</summary>
public sealed class Canvases : IHostPart
{
    private readonly List<Canvas> _all = [];
    private Texture[] _pages = [];
    private Atlas? _atlas;
    private Host _host = null!;

    public IReadOnlyList<Canvas> All => _all;
    public Texture White { get; } = Texture.FromPixels("white", 1, 1, [255, 255, 255, 255], smooth: false);

    /// <summary>The checkerboard that stands in for a picture that isn't there.</summary>
    public Texture Missing { get; } =
        Texture.FromPixels(
            "missing",
            8,
            8,
            [.. Enumerable.Range(0, 64).SelectMany(i => (i + i / 8) % 2 == 0 ? new byte[] { 255, 64, 200, 255 } : [96, 24, 80, 255])],
            smooth: false
        );

    /// <summary>The index of the pictures. Without one every picture is a placeholder.</summary>
    public Atlas? Atlas
    {
        get => _atlas;
        set
        {
            _atlas = value;
            _pages = [.. (value?.Pages ?? []).Select(Texture.FromFile)];
            if (value != null)
                _host.Get<Assets>().Add(value.Find);
        }
    }

    public Texture Page(int index) => index < 0 ? Missing : _pages[index];

    public void Attach(Host host)
    {
        _host = host;
        host.Get<Assets>().UsePlaceholder<Picture>(address => new Picture(address, new(96), default, [new Drawing(-1, 0, 0, 8, 8, 1)]));
    }

    internal void Add(Canvas canvas)
    {
        int at = _all.FindLastIndex(c => c.SortOrder <= canvas.SortOrder) + 1;
        _all.Insert(at, canvas);
    }

    internal void Remove(Canvas canvas) => _all.Remove(canvas);

    /// <summary>Everything that is seen, from below to above.</summary>
    public void Draw(IPainter painter)
    {
        for (int i = 0; i < _all.Count; i++)
            Draw(_all[i].Object, painter, new(1, ClipArea.None, _all[i].Scale));
    }

    private static void Draw(SceneObject at, IPainter painter, DrawState state)
    {
        if (!at.Active)
            return;
        var components = at.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is Group { Enabled: true } group)
                state = state with { Alpha = state.Alpha * group.Alpha };
            if (components[i] is Mask { Enabled: true } mask)
                state = state with { Clip = state.Clip.And(mask.Area) };
        }
        if (state.Alpha <= 0)
            return;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Graphic { Enabled: true } graphic)
                graphic.Draw(painter, state);
        var children = at.Children;
        for (int i = 0; i < children.Count; i++)
            Draw(children[i], painter, state);
    }
}

/// <summary>Fades a part of the interface and switches off what can be tapped there. What nobody sees takes no taps.</summary>
public sealed class Group : Component
{
    private bool _interactable = true;

    public float Alpha { get; set; } = 1;

    /// <summary>No group at or above it is switched off.</summary>
    internal static bool IsUsable(SceneObject? at)
    {
        for (; at != null; at = at.Parent)
            if (at.Get<Group>() is { Interactable: false })
                return false;
        return true;
    }

    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value)
                return;
            _interactable = value;
            // what is on its way out keeps its looks; what can be used again must not look as if it could not
            if (value)
                foreach (var control in Object.AllBelow<Control>())
                    control.Refresh();
        }
    }
}

/// <summary>Cuts what is drawn and touched below it to its rectangle.</summary>
public sealed class Mask : Component
{
    public ClipArea Area
    {
        get
        {
            Span<Vector2> corners = stackalloc Vector2[4];
            ((RectTransform)Transform).GetCorners(corners);
            return new(Vector2.Min(corners[0], corners[2]), Vector2.Max(corners[0], corners[2]));
        }
    }
}
