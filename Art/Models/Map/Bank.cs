/*
 * Places two clouds when it is created; each call of ShowOutline then swaps the one child that
 * holds the next island's silhouette and, for a goal, the gold ring.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Map;

namespace Quarrymoor.Art.Models.Map;

/// <summary>A bank of two clouds: the larger behind the outline of what comes next, the smaller before it, a ring of gold around.</summary>
public sealed class Bank : Component, IMapBank
{
    private static readonly Mesh Ring = MakeRing();

    private SceneObject? _next;

    /// <summary>What makes one cloud unlike its neighbour.</summary>
    public int Kind { get; set; }

    public void ShowOutline(string asset, bool isGoal)
    {
        // One outline is held at a time, and the first call finds none to destroy. An asset
        // without a plan in Island makes Island.Outline throw.
        _next?.Destroy();
        _next = Object.Add("Next", next =>
        {
            if (isGoal)
                next.Show("Ring", Ring, new(0, -.15f, 0), Materials.Ring, shadow: false);
            Island.Outline(next, asset);
        });
    }

    protected override void OnCreate()
    {
        // Island.Outline puts its shape at z 1, farther back than both clouds at .45 and -.55.
        Clouds.Place(Object, Kind, new(-.1f, -.55f, .45f), 4, Materials.Bank).Transform.LocalScale = new(2, 2.5f, 2);
        Clouds.Place(Object, Kind + 1, new(.15f, -.6f, -.55f), 3.4f, Materials.Bank).Transform.LocalScale = new(1.7f, 2.5f, 1.7f);
    }

    private static Mesh MakeRing()
    {
        const int Sides = 48;
        var b = new MeshBuilder { Glow = .1f };
        Vector4 inner = Tint.Of(0xFFD071),
            outer = Tint.Of(0xE09A3C);
        for (int i = 0; i < Sides; i++)
        {
            // Each of the 48 steps spans 7.5 degrees, and c of one step is a of the next, so the
            // quads meet.
            float a = i * MathF.Tau / Sides,
                c = (i + 1) * MathF.Tau / Sides;
            b.Quad(
                MeshBuilder.Round(a, 1.62f, 0),
                MeshBuilder.Round(c, 1.62f, 0),
                MeshBuilder.Round(c, 1.74f, 0),
                MeshBuilder.Round(a, 1.74f, 0),
                inner,
                inner,
                outer,
                outer
            );
        }
        return b.Build("ring");
    }
}
