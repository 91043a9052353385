using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>A line through points, as wide as its curve says. It faces the view, or lies flat along its own z.</summary>
public sealed class LineRenderer : Component, ILoose
{
    public List<Vector3> Points { get; } = [];
    public bool InWorld { get; set; }
    public Curve Width { get; set; } = .1f;
    public float WidthFactor { get; set; } = 1;
    public Vector4 FirstColor { get; set; } = Vector4.One;
    public Vector4 LastColor { get; set; } = Vector4.One;
    public bool Adds { get; set; }
    public bool FacesView { get; set; } = true;

    /// <summary>Fades towards its edges.</summary>
    public bool Soft { get; set; }

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);

    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    public void Draw(ILoosePainter painter, Camera camera)
    {
        int last = Points.Count - 1;
        if (last < 1)
            return;
        var (a, side, color) = (At(0), Side(0, camera), Color(0));
        for (int i = 1; i <= last; i++)
        {
            var (b, next, later) = (At(i), Side(i, camera), Color((float)i / last));
            painter.Quad(a - side, a + side, b + next, b - next, color, later, Soft);
            a = b;
            side = next;
            color = later;
        }
    }

    private Vector3 At(int i) => InWorld ? Points[i] : Transform.PointOut(Points[i]);

    /// <summary>
    /// Half the width, across the line; in a corner it lies between both directions, and is longer, so that the line keeps its width.
    /// </summary>
    private Vector3 Side(int i, Camera camera)
    {
        var at = At(i);
        var along = i == 0 ? Space.Normalize(At(1) - at) : Space.Normalize(at - At(i - 1));
        if (i > 0 && i < Points.Count - 1)
            along = (along + Space.Normalize(At(i + 1) - at)) / 2;
        var towards = FacesView ? camera.Transform.Position - at : Transform.Forward;
        float corner = 1 / Math.Clamp(along.Length(), .5f, 1);
        return Space.Normalize(Vector3.Cross(along, towards)) * corner * Width.At((float)i / (Points.Count - 1)) * WidthFactor / 2;
    }

    private Vector4 Color(float t)
    {
        var color = Vector4.Lerp(FirstColor, LastColor, t);
        return new(color.X * color.W, color.Y * color.W, color.Z * color.W, Adds ? 0 : color.W);
    }
}
