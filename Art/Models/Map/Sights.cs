/*
 * Holds recipes that draw into a MeshBuilder, and Add, which runs one and hangs the mesh below an
 * island's ground. Island's plans call it both for the real island and for its outline. A recipe
 * works in its own units; scale and turn are applied to the object afterwards.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Camp;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Map;

/// <summary>What stands on the islands of the map and nowhere else.</summary>
internal static class Sights
{
    public static void Add(SceneObject ground, string name, Action<MeshBuilder, Palette> recipe, Vector3 at, float scale, float turn = 0)
    {
        var builder = new MeshBuilder();
        // Act1 whatever the palette of the plan; the plans that call Add use that one too.
        recipe(builder, Palette.Act1);
        ground.Show(name, builder.Build(name), at, turn: turn).Transform.LocalScale = new(scale);
    }

    /// <summary>Two floors of ledgers under one steep roof.</summary>
    public static void CountingHouse(MeshBuilder b, Palette p)
    {
        var chance = new Chance(2, 8, 73);
        var outline = Shape.Rectangle(-1.15f, -.75f, 1.15f, .75f);
        // The outline runs anticlockwise, and side 3 closes it from corner 3 to corner 0. One
        // Chance goes through by ref, so each wall goes on where the last one stopped.
        for (int side = 0; side < 4; side++)
            Masonry.Add(b, p.Wall, p.Bricks, outline[side], outline[(side + 1) % 4], 0, 1.5f, ref chance);
        Handwork.Gable(b, p.Roof, 2.6f, 1.85f, 1.45f, 1.05f, 4);
        b.Block(.72f, 1.9f, .2f, .34f, .95f, .34f, p.Wall.Vary(.96f), .03f);
        b.Block(.72f, 2.83f, .2f, .42f, .08f, .42f, p.WallCap, .02f);
        b.Put(new(-.45f, 0, -.76f), default, () => Handwork.Arch(b, p.Wall.Vary(1.06f), p.Door.Side, .5f, .55f));
        // Windows stand .03 before the front wall, which lies at z -.75.
        foreach (var (x, y) in new[] { (.42f, .45f), (.42f, 1.03f), (-.45f, 1.05f) })
            b.Put(new(x, y, -.78f), default, () =>
            {
                Handwork.Frame(b, p, .36f, .32f);
                Handwork.Panes(b, p, .36f, .32f, x > 0);
            });
    }

    /// <summary>Light that has found its way round three corners.</summary>
    public static void Beams(MeshBuilder b, Palette p)
    {
        Vector4 light = Tint.Of(0xF08A48);
        b.Glow = 1;
        // The middle three points are where Island's plan puts its mirrors.
        Vector3[] way = [new(-.5f, 1.22f, .9f), new(.6f, 1.22f, 2.5f), new(2.5f, 1.22f, 1), new(4.4f, 1.22f, 2.5f), new(5.4f, 1.22f, 1.2f)];
        for (int i = 0; i + 1 < way.Length; i++)
        {
            Vector3 side = Space.Normalize(Vector3.Cross(Vector3.UnitY, way[i + 1] - way[i])) * .05f;
            // Two quads wound opposite ways, since a face has one normal: the first looks up, the
            // second down.
            b.Quad(way[i] - side, way[i + 1] - side, way[i + 1] + side, way[i] + side, light);
            b.Quad(way[i] + side, way[i + 1] + side, way[i + 1] - side, way[i] - side, light);
        }
        b.Glow = 0;
    }
}
