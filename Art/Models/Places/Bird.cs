/*
 * Flies a bird round an ellipse and flaps its wings, with position and angles worked out from the
 * clock in each Update, so no motion state is kept. OnCreate sets up the three transforms that
 * Update turns and the renderer follows; the mesh is shared by all birds.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Places;

/// <summary>A white bird that circles around a place.</summary>
public sealed class Bird : Component
{
    private static readonly Mesh Wings = MakeWings();
    /// <summary>
    /// Body, left wing, right wing: the order must match the part numbers 0, 1 and 2 in MakeWings.
    /// </summary>
    private Transform[] _parts = [];

    public Vector3 Around { get; set; }
    public Vector2 Wide { get; set; } = new(9, 6);

    protected override void OnCreate()
    {
        _parts = [Transform, Object.Add("Left").Transform, Object.Add("Right").Transform];
        Object.Add<MeshRenderer>(r =>
        {
            r.Mesh = Wings;
            r.Material = Materials.Lit;
            r.Parts = _parts;
            r.Moves = true;
            r.CastsShadow = false;
        });
    }

    protected override void Update()
    {
        // A round takes 2π / .16, about 39 seconds. The slow sine fades the beat between 24 and
        // 3.6 degrees, so the bird flaps for a while and then almost glides.
        float t = (float)Host.Clock.Time,
            turn = 2.9f + t * .16f,
            beat = 24 * MathF.Sin(t * 5) * MathF.Max(.15f, MathF.Sin(t * .7f));
        Transform.LocalPosition = Around + new Vector3(Wide.X * MathF.Cos(turn), .3f * MathF.Sin(t * .5f), Wide.Y * MathF.Sin(turn));
        // The yaw is minus the turn because at turn 0 the path heads along +z, where the mesh
        // points.
        Transform.LocalEuler = new(0, -turn * 180 / MathF.PI, -14);
        (_parts[1].LocalEuler, _parts[2].LocalEuler) = (new(0, 0, -12 - beat), new(0, 0, 12 + beat));
    }

    private static Mesh MakeWings()
    {
        var b = new MeshBuilder();
        Vector4 white = Tint.Of(0xFFFDF8),
            grey = Tint.Of(0xC8CCD8);
        b.Triangle(new(0, 0, -.2f), new(-.05f, .02f, .1f), new(.05f, .02f, .1f), white);
        b.Triangle(new(-.05f, .02f, .1f), new(0, .02f, .2f), new(.05f, .02f, .1f), white);
        foreach (int side in new[] { -1, 1 })
        {
            b.Part = (byte)(side < 0 ? 1 : 2);
            Vector3 front = new(0, .02f, .1f),
                back = new(0, .02f, -.04f),
                bend = new(side * .24f, .04f, .1f),
                tip = new(side * .52f, .02f, -.06f);
            // Adds the triangle in both windings, so that a wing shows from above and below.
            void Both(Vector3 p, Vector3 q, Vector3 r, Vector4 color)
            {
                b.Triangle(p, q, r, color);
                b.Triangle(p, r, q, color);
            }
            Both(front, bend, back, white);
            Both(back, bend, tip, grey);
        }
        return b.Build("bird");
    }
}
