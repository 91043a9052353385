using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Engine.Rendering;

/// <summary>
/// A short text in the world, with a picture beside it. It keeps its direction whatever carries it, and is drawn over the world and under
/// the interface.
/// </summary>
public sealed class WorldText : Component
{
    private static readonly Vector2[] Edges =
    [
        new(1, 0),
        new(-1, 0),
        new(0, 1),
        new(0, -1),
        new(.7f, .7f),
        new(-.7f, .7f),
        new(.7f, -.7f),
        new(-.7f, -.7f),
    ];

    private const float Unit = 32;

    private readonly TextLayout _layout = new();
    private string _text = "";
    private bool _stale = true;

    public string Text
    {
        get => _text;
        set
        {
            _stale |= _text != value;
            _text = value;
        }
    }
    public Picture? Icon { get; set; }

    /// <summary>The height of a line, in the world.</summary>
    public float Size { get; set; } = .3f;
    public Vector4 Color { get; set; } = Vector4.One;
    public Vector4 Outline { get; set; } = Tint.Of(0x3A2418);

    /// <summary>Lies below both, as wide as they need: its ends stay as they are drawn.</summary>
    public Picture? Plate { get; set; }

    protected override void OnEnable() => Host.Get<WorldTexts>().All.Add(this);

    protected override void OnDisable() => Host.Get<WorldTexts>().All.Remove(this);

    private float IconSize => Icon == null ? 0 : Unit * 1.2f;
    private float Gap => Icon == null || _text == "" ? 0 : 4;
    private float Width => _layout.Extent.X + IconSize + Gap;
    private Vector2 PlateSize => new(Width + 16, Unit * 1.42f);

    /// <returns>its middle on the screen, and the height of a line there; null when it is not seen</returns>
    private (Vector2 Middle, float Line)? Find(Camera camera)
    {
        var at = camera.ToScreen(Transform.Position);
        if (at.Z <= camera.Near)
            return null;
        float line = Vector2.Distance(Flat(at), Flat(camera.ToScreen(Transform.Position + camera.Transform.Up * Size)));
        if (line < 4)
            return null;
        if (_stale)
            _layout.Set(_text, new TextStyle(Face.Bold, Unit, Vector4.One, Wraps: false), new(float.MaxValue), Align.TopLeft);
        _stale = false;
        return (Flat(at), line);
    }

    internal bool HasPlateAt(Vector2 screen, Camera camera) =>
        Plate != null
        && Find(camera) is var (middle, line)
        && Vector2.Abs(screen - middle) is var off
        && PlateSize * (line / Unit / 2) is var half
        && off.X <= half.X
        && off.Y <= half.Y;

    public void Draw(IPainter painter, Camera camera)
    {
        if (Find(camera) is not var (middle, line))
            return;
        float pixel = line / Unit,
            icon = IconSize,
            gap = Gap;
        float seen = 1 - MathF.Pow(1 - Color.W, 3); // half gone is still to be read
        var corner = middle - new Vector2(Width, Unit) * pixel / 2;
        if (Plate != null)
            DrawPlate(painter, middle, PlateSize * pixel, seen);
        if (Icon != null)
            Draw(painter, Icon, 0, 1, corner + new Vector2(0, (Unit - icon) / 2 * pixel), new(icon * pixel), seen);
        // edges lie over one another: each is fainter than the letter
        var (ink, edge) = (Color with { W = seen }, Outline with { W = Outline.W * seen * seen });
        var place = new Vector2(icon + gap, 0);
        for (int pass = 0; pass <= Edges.Length; pass++)
        {
            var shift = pass < Edges.Length ? Edges[pass] * MathF.Max(1, line / 12) : default;
            for (int i = 0; i < _layout.Count; i++)
                if (_layout.Letters[i] is { Character: not ' ' } letter)
                    painter.Draw(
                        letter.Character,
                        letter.Face,
                        (int)MathF.Round(line),
                        corner + shift + (letter.Position + place) * pixel,
                        Vector2.UnitX,
                        Vector2.UnitY,
                        pass < Edges.Length ? edge : ink,
                        ClipArea.None
                    );
        }
    }

    /// <summary>Both ends are as wide as half its height.</summary>
    private void DrawPlate(IPainter painter, Vector2 middle, Vector2 size, float seen)
    {
        float end = size.Y / 2,
            share = Plate!.Size.Y / 2 / Plate.Size.X;
        var corner = middle - size / 2;
        Draw(painter, Plate, 0, share, corner, new(end, size.Y), seen);
        Draw(painter, Plate, share, 1 - share, corner + new Vector2(end, 0), new(size.X - 2 * end, size.Y), seen);
        Draw(painter, Plate, 1 - share, 1, corner + new Vector2(size.X - end, 0), new(end, size.Y), seen);
    }

    /// <param name="from">the part of the picture from here to there, in shares of its width</param>
    private void Draw(IPainter painter, Picture picture, float from, float to, Vector2 corner, Vector2 size, float seen)
    {
        ref readonly var drawing = ref picture.For(size.Y / picture.Size.Y);
        painter.Draw(
            Host.Get<Canvases>().Page(drawing.Page),
            new(drawing.X + drawing.Width * from, drawing.Y, drawing.Width * (to - from), drawing.Height),
            new(corner, new(size.X, 0), new(0, size.Y)),
            new(1, 1, 1, seen)
        );
    }

    private static Vector2 Flat(Vector3 v) => new(v.X, v.Y);
}

public sealed class WorldTexts : IHostPart
{
    internal List<WorldText> All { get; } = [];

    public void Attach(Host host) { }

    /// <summary>The one whose plate is seen there.</summary>
    public WorldText? At(Vector2 screen, Camera camera) => All.FindLast(t => t.HasPlateAt(screen, camera));

    public void Draw(IPainter painter, Camera camera)
    {
        for (int i = 0; i < All.Count; i++)
            if ((camera.Layers & 1 << All[i].Object.Layer) != 0)
                All[i].Draw(painter, camera);
    }
}
