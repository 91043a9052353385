/*
 * Paints a beam of coloured light from the object's position to a point, turned towards the
 * camera. Shine stores the target, the colour and how the beam ends; Draw reads them together with
 * the clock, so movement needs no state of its own. The component is in the host's Renderers while
 * it is enabled.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// Light on its way, from the object to a point. A ribbon in its colour stays solid on a bright floor; only the hot core and
/// a wide breath are added, and small sparks show which way it runs.
/// </summary>
public sealed class Beam : Component, ILoose, ILightBeam
{
    /// <summary>
    /// Half widths, widest first. The narrower strips lie over the wider ones, so strength builds
    /// up towards the middle.
    /// </summary>
    private static readonly (float Half, float Strength)[] Ribbon = [(.1f, .35f), (.07f, .55f), (.045f, .9f)],
        Breath = [(.34f, .05f), (.24f, .06f), (.15f, .07f)];
    private const float Core = .02f,
        Spark = .09f,
        Sign = .11f,
        CellsPerSecond = 1.6f;

    private Vector3 _to,
        _color;
    private LaserColorId _sign;
    private float _end = 1;

    public void Shine(Vector3 to, LaserColorId color, bool goesOut)
    {
        _to = to;
        _color = LightColors.Of(color);
        _sign = color;
        // Scales the far end of the strips and both the size and the brightness of the end disc.
        _end = goesOut ? .35f : 1;
    }

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);

    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);

    public void Draw(ILoosePainter painter, Camera camera)
    {
        Vector3 from = Transform.Position,
            way = _to - from,
            side = Space.Normalize(Vector3.Cross(way, camera.Transform.Position - from));
        float breath = 1 + .08f * MathF.Sin((float)Host.Clock.Time * 5),
            length = way.Length();
        // A fourth component of 0 adds light without covering; the ribbon's grows with its
        // strength and covers.
        foreach (var (half, strength) in Breath)
            Strip(half * breath, new Vector4(_color, 0) * strength);
        foreach (var (half, strength) in Ribbon)
            Strip(half, new Vector4(_color, 1) * strength);
        var hot = new Vector4(Vector3.Lerp(_color, Vector3.One, .75f), 0);
        Strip(Core, hot);
        // Sparks lie one unit apart. When the first offset wraps from 1 to 0, each takes the place
        // of the one ahead, so no jump shows. At offset .6 a beam of length 3 has them at .6, 1.6
        // and 2.6; a length of 0 has none and isn't divided by.
        for (float at = (float)Host.Clock.Time * CellsPerSecond % 1; at < length; at++)
        {
            var point = from + way * (at / length);
            // A colour without a sign gets a plain disc.
            if (!LightSigns.Draw(painter, camera, _sign, point, Sign, hot with { W = 1 }))
                Rays.Disc(painter, camera, point, Spark, hot * .7f);
        }
        Rays.Disc(painter, camera, _to, .34f * breath * _end, new Vector4(Vector3.Lerp(_color, Vector3.One, .4f), 0) * .8f * _end);

        void Strip(float half, Vector4 color) =>
            painter.Quad(from - side * half, from + side * half, _to + side * half, _to - side * half, color, color * _end, false);
    }
}

/// <summary>The same light looks the same in beams, glass and lamps.</summary>
internal static class LightColors
{
    public static Vector3 Of(LaserColorId color) =>
        color switch
        {
            LaserColorId.COLOR_RED => new(1, .3f, .24f),
            LaserColorId.COLOR_YELLOW => new(1, .7f, .16f),
            LaserColorId.COLOR_BLUE => new(.26f, .56f, 1),
            LaserColorId.COLOR_GREEN => new(.26f, .86f, .4f),
            _ => new(.9f, .96f, 1),
        };
}
