/*
 * Draws lights that face the camera: a lasting halo and a short flash, both built from the discs
 * and stars of Rays. Each component enters itself in the host's Renderers when enabled and leaves
 * when disabled, so Enabled decides whether it is drawn. Draw works out size and strength afresh
 * on each call, the halo from the host's clock, the flash from the age that its Update adds up.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Light.Vision;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Things;

/// <summary>A soft ring of light around a lamp, and around what can be touched; some also glint.</summary>
public sealed class Halo : Component, ILoose, IInteractiveAccent
{
    public Vector3 Color { get; set; } = new(1, .72f, .3f);
    public float Radius { get; set; } = .3f;
    public float Strength { get; set; } = .4f;
    public bool Glints { get; set; }

    /// <summary>Says that something can be touched, and is gone when it no longer can.</summary>
    public bool Accents { get; set; }

    /// <summary>
    /// Without Accents the call changes nothing, so such a halo shines on whether or not its thing
    /// can be used.
    /// </summary>
    public void ShowInteractive(bool value)
    {
        if (Accents)
            Enabled = value;
    }

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);

    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    public void Draw(ILoosePainter painter, Camera camera)
    {
        if (Host.Get<MistyCells>().Cover(Transform.Position))
            return;
        // X shifts the phase, so halos side by side do not swell in step; the radius stays within
        // 6 % of its set value, one breath taking about 3 s.
        float t = (float)Host.Clock.Time,
            breath = 1 + .06f * MathF.Sin(t * 2.1f + Transform.Position.X);
        // before what it shines around
        var at = Transform.Position + Space.Normalize(camera.Transform.Position - Transform.Position) * .2f;
        var light = new Vector4(Color, 0);
        Rays.Disc(painter, camera, at, Radius * breath, light * Strength);
        if (Glints)
            Rays.Star(painter, camera, at, Radius * (1 + .2f * MathF.Sin(t * 2.7f)), 4, 0, new Vector4(1, .96f, .84f, 0));
    }
}

/// <summary>A star of light where the spade hits, for .2 s.</summary>
public sealed class Flash : Component, ILoose
{
    private const float Life = .2f;
    private float _age;

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);

    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    protected override void Update()
    {
        if ((_age += Host.Clock.Delta) > Life)
            Object.Destroy();
    }

    public void Draw(ILoosePainter painter, Camera camera)
    {
        // At .1 s strength is .5 and size .58; at .2 s they reach 0 and .74, so it grows as it
        // fades.
        float strength = 1 - _age / Life,
            size = .42f + _age * 1.6f;
        var color = new Vector4(1, .9f, .68f, 0) * strength;
        var at = Transform.Position + Space.Normalize(camera.Transform.Position - Transform.Position) * .5f; // before the pieces
        Rays.Disc(painter, camera, at, size * 1.1f, color);
        Rays.Star(painter, camera, at, size * 1.3f, 8, .3f, color);
    }
}

/// <summary>Light that faces the view.</summary>
internal static class Rays
{
    public static void Disc(ILoosePainter painter, Camera camera, Vector3 at, float radius, Vector4 color)
    {
        Vector3 right = camera.Transform.Right * radius,
            up = camera.Transform.Up * radius;
        painter.Quad(at - right - up, at + right - up, at + right + up, at - right + up, color, color, true);
    }

    /// <summary>Thin triangles; every other one is shorter.</summary>
    public static void Star(ILoosePainter painter, Camera camera, Vector3 at, float length, int rays, float turn, Vector4 color)
    {
        // Long and short rays alternate all the way round only if their number is even: with 5,
        // rays 4 and 0 are both long and lie side by side.
        for (int i = 0; i < rays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / rays + turn);
            var ray = (camera.Transform.Right * cos + camera.Transform.Up * sin) * length * (i % 2 == 0 ? 1 : .6f);
            var side = (camera.Transform.Up * cos - camera.Transform.Right * sin) * length * .07f;
            // The tip is given twice, which folds the quad into a triangle.
            painter.Quad(at - side, at + side, at + ray, at + ray, color, color * .3f, false);
        }
    }
}
