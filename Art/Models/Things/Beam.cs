using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// Light on its way, from the object to a point. A ribbon in its colour stays solid on a bright floor; only the hot core and
/// a wide breath are added.
/// </summary>
public sealed class Beam : Component, ILoose
{
    private static readonly (float Half, float Strength)[] Ribbon = [(.1f, .35f), (.07f, .55f), (.045f, .9f)], Breath = [(.34f, .05f), (.24f, .06f), (.15f, .07f)];
    private const float Core = .02f;

    /// <summary>In the world.</summary>
    public Vector3 To { get; set; }
    public Vector3 Color { get; set; } = new(1, .3f, .24f);

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);
    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    public void Draw(ILoosePainter painter, Camera camera)
    {
        Vector3 from = Transform.Position, side = Space.Normalize(Vector3.Cross(To - from, camera.Transform.Position - from));
        float breath = 1 + .08f * MathF.Sin((float)Host.Clock.Time * 5);
        foreach (var (half, strength) in Breath) Strip(half * breath, new Vector4(Color, 0) * strength);
        foreach (var (half, strength) in Ribbon) Strip(half, new Vector4(Color, 1) * strength);
        Strip(Core, new(1, .86f, .8f, 0));
        Rays.Disc(painter, camera, To, .34f * breath, new Vector4(Vector3.Lerp(Color, Vector3.One, .4f), 0) * .8f);

        void Strip(float half, Vector4 color) => painter.Quad(from - side * half, from + side * half, To + side * half, To - side * half, color, color, false);
    }
}
