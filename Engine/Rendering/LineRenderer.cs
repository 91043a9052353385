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
        for (int i = 0; i < last; i++)
        {
            Vector3 a = At(i), b = At(i + 1);
            painter.Quad(a - Side(i, a, camera), a + Side(i, a, camera), b + Side(i + 1, b, camera), b - Side(i + 1, b, camera), Color((float)i / last), Color((float)(i + 1) / last), Soft);
        }
    }

    private Vector3 At(int i) => InWorld ? Points[i] : Transform.PointOut(Points[i]);

    /// <summary>Half the width, across the line: the mean of its neighbours' directions keeps corners closed.</summary>
    private Vector3 Side(int i, Vector3 at, Camera camera)
    {
        var along = At(Math.Min(i + 1, Points.Count - 1)) - At(Math.Max(i - 1, 0));
        var towards = FacesView ? camera.Transform.Position - at : Transform.Forward;
        return Space.Normalize(Vector3.Cross(along, towards)) * Width.At((float)i / (Points.Count - 1)) * WidthFactor / 2;
    }

    private Vector4 Color(float t)
    {
        var color = Vector4.Lerp(FirstColor, LastColor, t);
        return new(color.X * color.W, color.Y * color.W, color.Z * color.W, Adds ? 0 : color.W);
    }
}
