using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Keeps a place in view at any shape of the window: a narrow one is seen from further away.</summary>
public sealed class Framing : Component
{
    private float _aspect;

    public Surroundings Surroundings { get; set; } = null!;
    public Vector3 Point { get; set; }
    public float Distance { get; set; } = 42;
    public float Tilt { get; set; } = 52;

    /// <summary>What must be seen, from left to right.</summary>
    public float Width { get; set; } = 12;

    protected override void OnCreate() => Update();

    protected override void Update()
    {
        if (Surroundings.Camera.Aspect is var aspect && aspect == _aspect)
            return;
        _aspect = aspect;
        const float Slope = .353f; // how high a picture is for each unit of distance
        Surroundings.Aim(MathF.Max(Distance, Width / (Slope * aspect)), Tilt, Point);
    }
}
