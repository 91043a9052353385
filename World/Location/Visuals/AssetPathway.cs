using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.DynamicParameters;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>A point that a path goes through.</summary>
public sealed class AssetPointHelper : Component
{
    public float Tension { get; set; } = 1;
    public float Width { get; set; } = 1;
}

/// <summary>
/// A line through points: a rope, a pipe, a trail. Its corners can be rounded, or each part hangs or rises in an arc. It never has
/// less than two points.
/// </summary>
public sealed class AssetPathway : Component
{
    private const float BeyondTheLast = 3;

    private readonly List<Vector3> _line = [];

    public SceneObject PointsRoot { get; set; } = null!;
    public LineRenderer Renderer { get; set; } = null!;
    public float WidthMultiply { get; set; } = 1;
    public Curve WidthCurve { get; set; } = new((0, 1), (1, 1));

    /// <summary>Each point says how wide the line is there.</summary>
    public bool UseWidthCurveOverride { get; set; }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.Pathway_Tint)]
    public Vector4 Tint { get; set; } = Vector4.One;

    /// <summary>It goes along when the thing moves.</summary>
    public bool MakeLocal { get; set; }
    public bool ZUp { get; set; }
    public bool UseInterpolation { get; set; }
    public float CornerSmoothDistance { get; set; } = .25f;
    public float CornerSmooth { get; set; } = .5f;
    public bool UseHeightCurve { get; set; }

    /// <summary>From 0 at one point over 1 back to 0 at the next.</summary>
    public Curve Curve { get; set; } = new() { Keys = [new(0, 0, 0, 4), new(.5f, 1), new(1, 0, -4)] };

    /// <summary>Below 0 it hangs.</summary>
    public float HeightOffset { get; set; } = -2;
    public int Steps { get; set; } = 3;

    /// <summary>A longer part hangs deeper; the tension of its end holds it.</summary>
    public bool UseHeightOffsetByRefDistance { get; set; }
    public float HeightReferenceDistance { get; set; } = 5;
    public bool UseAdaptiveSteps { get; set; }
    public float StepReferenceDistance { get; set; } = 5;

    public List<AssetPointHelper> PointList { get; } = [];
    public IReadOnlyList<Vector3> VectorList => _line;

    protected override void OnStart() => UpdatePath_Internally();

    [AssetUpdateParams(AssetTypeEnum.Pathway)]
    public void UpdatePath_Internally()
    {
        Init();
        InitPoints();
        UpdatePath();
    }

    public void Init()
    {
        Renderer.InWorld = !MakeLocal;
        Renderer.WidthFactor = WidthMultiply;
        Renderer.Width = WidthCurve;
        Renderer.FacesView = !ZUp;
        Renderer.FirstColor = Renderer.LastColor = Tint;
    }

    public void InitPoints()
    {
        PointList.Clear();
        foreach (var child in PointsRoot.Children)
            if (child.Get<AssetPointHelper>() is { } point)
                PointList.Add(point);
        if (UseWidthCurveOverride && PointList.Count > 1)
            Renderer.Width = new Curve { Keys = [.. PointList.Select((p, i) => new Curve.Key((float)i / (PointList.Count - 1), p.Width))] };
    }

    // ---- its points

    public void AddPoint() => AddPoint(PointList.Count - 1);

    /// <summary>In the middle between that point and the next; behind the last one the way goes on.</summary>
    public void AddPoint(int after)
    {
        if (after < 0 || after >= PointList.Count)
            return;
        var at = At(after);
        AddPoint(
            after,
            after < PointList.Count - 1 ? (at + At(after + 1)) / 2 : at + Space.Normalize(at - At(Math.Max(0, after - 1))) * BeyondTheLast
        );
    }

    public void AddPoint(int after, Vector3 position)
    {
        if (after < 0 || after >= PointList.Count)
            return;
        var point = PointsRoot.Add("Point").Add<AssetPointHelper>();
        point.Transform.Position = position;
        PointList.Insert(after + 1, point);
    }

    public void RemovePoint() => RemovePoint(PointList.Count - 1);

    public void RemovePoint(int index)
    {
        if (PointList.Count <= 2 || index < 0 || index >= PointList.Count)
            return;
        PointList[index].Object.Destroy();
        PointList.RemoveAt(index);
    }

    /// <summary>Earlier or later in the line.</summary>
    public void ChangeOrder(int index, int direction)
    {
        if (index < 0 || index >= PointList.Count || PointList[index].Object.Index + direction < 0)
            return;
        PointList[index].Object.Index += direction;
        InitPoints();
    }

    private Vector3 At(int i) => PointList[i].Transform.Position;

    // ---- the line

    public void UpdatePath()
    {
        _line.Clear();
        if (UseHeightCurve)
            HeightCurves();
        else if (UseInterpolation)
            InterpolateCorners();
        else
            for (int i = 0; i < PointList.Count; i++)
                _line.Add(At(i));
        Renderer.Points.Clear();
        foreach (var point in _line)
            Renderer.Points.Add(MakeLocal ? Renderer.Transform.PointIn(point) : point);
    }

    /// <summary>Each part has three positions: its point, one a little behind it, and one a little before the next.</summary>
    private void InterpolateCorners()
    {
        float cut = Math.Clamp(CornerSmoothDistance, 0, 1);
        for (int i = 0; i < PointList.Count - 1; i++)
        {
            Vector3 a = At(i),
                b = At(i + 1),
                way = Space.Normalize(b - a) * cut;
            _line.AddRange([a, a + way, b - way]);
        }
        for (int i = 3; i < _line.Count - 1; i += 3) // corners are pulled in
            _line[i] = Vector3.Lerp(_line[i], (_line[i - 1] + _line[i + 1]) / 2, Math.Clamp(CornerSmooth, 0, 1));
    }

    /// <summary>A part that is too short for a step of its own is left out: the line goes straight on.</summary>
    private void HeightCurves()
    {
        for (int i = 0; i < PointList.Count - 1; i++)
        {
            Vector3 a = At(i),
                b = At(i + 1);
            float length = Vector3.Distance(a, b),
                height = HeightOffset;
            if (UseHeightOffsetByRefDistance)
                height *= length / HeightReferenceDistance * (2 - PointList[i + 1].Tension);
            int steps = UseAdaptiveSteps ? (int)(length / Math.Clamp(StepReferenceDistance, .25f, 10_000)) : Steps;
            for (int j = 0; j < steps; j++)
            {
                float t = (float)j / steps;
                _line.Add(Vector3.Lerp(a, b, t) + new Vector3(0, height * Math.Clamp(Curve.At(t), 0, 1), 0));
            }
        }
        if (PointList.Count > 0)
            _line.Add(At(PointList.Count - 1));
    }
}
