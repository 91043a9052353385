/*
 * Plays the one-time effect of a stone being dug. Play hangs shards, dust and a flash under the
 * given object, all but the dust aimed by the horizontal direction from digger to stone. Its local
 * functions draw from the host's random numbers and turn the centres and chips of a CrackedStone
 * into lists of Shard, which Throw hands to a Shards component together with the mesh they move.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// What happens when stone gives way: its pieces fly away from the digger, chips bounce, dust rolls, and for a blink there is light.
/// </summary>
public static class Burst
{
    private static readonly ParticleRecipe Dust = new()
    {
        Burst = 9,
        Loop = false,
        Life = (.55f, .75f),
        Speed = (.7f, 1.6f),
        Spread = 89,
        Drag = 2.4f,
        Size = (.45f, .8f),
        Box = new(1.1f, .05f, 1.1f),
        SizeOverLife = new Curve((0, .55f), (1, 1)),
        ColorOverLife = new Gradient((0, Tint.Of(0xF6F0F4, .8f)), (.4f, Tint.Of(0xF0E8EC, .5f)), (1, Tint.Of(0xE4DCE4, 0))),
    };

    /// <param name="away">from the digger to the stone</param>
    public static void Play(SceneObject at, CrackedStone stone, Vector3 away)
    {
        var random = at.Host.Random;
        var outward = Space.Normalize(away with { Y = 0 });
        float Between(float low, float high) => low + (high - low) * random.NextSingle();
        Vector3 Turn(float most) => new(Between(-most, most), Between(-most, most), Between(-most, most));

        // the pieces next to the spade become chips, so that the tool stays visible
        Shard Piece(Vector3 center)
        {
            // The sideways part is weaker than the outward one (.8 against 1), so the two can't
            // cancel out: a piece right on the digger's side gets 1 - .8 = .2 outward, which is
            // normalized and still flies away from the digger.
            var side = Space.Normalize(center with { Y = 0 });
            bool near = Vector3.Dot(center, outward) < -.12f;
            return new(
                center,
                Space.Normalize(side * .8f + outward) * Between(1.3f, 2.4f) + Vector3.UnitY * Between(1.3f, 3.4f),
                Turn(400),
                near ? 0 : .85f,
                .5f
            );
        }
        Shard Chip(int i)
        {
            float turn = random.NextSingle() * MathF.Tau;
            var way = Space.Normalize(new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn)) + outward * .35f);
            return new(
                new Vector3(Between(-.3f, .3f), Between(.15f, .6f), Between(-.3f, .3f)) - outward * .15f,
                way * Between(1.6f, 4.4f) + Vector3.UnitY * Between(1.6f, 5.2f),
                Turn(600),
                Between(.025f, .08f),
                Between(.55f, .8f)
            );
        }

        void Throw(string name, Mesh mesh, float gravity, IReadOnlyList<Shard> shards) =>
            at.Add(name).Add<Shards>(s => (s.Mesh, s.Gravity, s.Begin) = (mesh, gravity, shards));
        // One shard for each centre and in the same order: centre i belongs to moving part i + 1
        // of the mesh, so filtering or sorting here would move the wrong half pieces.
        Throw("Pieces", stone.Pieces, 11, [.. stone.Centers.Select(Piece)]);
        // One chip mesh has 24 moving parts, so two throws give 48 chips, each with its own random
        // path.
        for (int i = 0; i < 2; i++)
            Throw("Chips", stone.Chips, 12, [.. Enumerable.Range(0, CrackedStone.ChipCount).Select(Chip)]);
        at.Add("Dust", o =>
        {
            o.Transform.LocalPosition = new(0, .12f, 0);
            o.Add<Particles>(p => p.Recipe = Dust);
        });
        at.Add("Flash", o =>
        {
            // Half a unit back towards the digger, on the side that was struck.
            o.Transform.LocalPosition = -outward * .5f + new Vector3(0, .42f, 0);
            o.Add<Flash>();
        });
    }
}
