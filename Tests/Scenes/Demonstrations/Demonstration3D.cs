/*
 * Prepares a sun, a camera and a stage, and offers helpers that put simple meshes and captions on
 * it. Build makes these in a fixed order and then calls BuildStage, where a subclass adds its
 * things and may move the camera with View. Put is the base of Box and Floor: it has a shape drawn
 * into a new builder and shows the mesh on the stage.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>A demonstration in space: a camera, daylight, and plain things to put into it.</summary>
public abstract class Demonstration3D : Demonstration
{
    protected Camera Camera { get; private set; } = null!;
    protected Sun Sun { get; private set; } = null!;
    protected SceneObject Stage { get; private set; } = null!;

    protected static readonly Tone Stone = Palette.Act1.Floor,
        Red = new(0xE0503C, 0xC84032, 0xF07C5C, 0x8C2C34),
        Green = new(0x7FAE62, 0x5C8C5C, 0xAAD080, 0x38625A),
        Blue = new(0x5C9FCB, 0x4880AC, 0x9CCCE8, 0x2C5478),
        White = new(0xFFFFFF, 0xFFFFFF, 0xFFFFFF, 0xFFFFFF);

    protected internal sealed override void Build(SceneObject root)
    {
        // Set first, since Put and Caption add to it.
        Stage = root;
        Sun = root.Add("Sun").Add<Sun>(s => s.Extent = 16);
        Camera = root.Add("Camera").Add<Camera>();
        View(12, 40, 0, Vector3.Zero);
        Mood.Light(root, Mood.Act1Day, Sun, Camera, new(-8), new(8));
        // Comes after Mood.Light, which is given the camera too, so this colour has the last word.
        Camera.ClearColor = Tint.Of(0xA9B7C8);
        BuildStage(root);
    }

    protected abstract void BuildStage(SceneObject root);

    /// <summary>Looks at a point from so far, so steeply, with that heading.</summary>
    protected void View(float distance, float tilt, float heading, Vector3 at)
    {
        Camera.FieldOfView = 30;
        Camera.Near = .5f;
        Camera.Far = 100;
        // Turned before it is moved: Forward follows from the angles, and the position is found by
        // going back along it from the point.
        Camera.Transform.LocalEuler = new(tilt, heading, 0);
        Camera.Transform.LocalPosition = at - Camera.Transform.Forward * distance;
    }

    protected MeshRenderer Put(
        string name,
        Vector3 at,
        Action<MeshBuilder> shape,
        Material? material = null,
        float turn = 0,
        bool moves = false
    )
    {
        var builder = new MeshBuilder();
        shape(builder);
        return Stage.Show(name, builder.Build(name), at, material, turn, moves);
    }

    protected MeshRenderer Box(string name, Vector3 at, Vector3 size, Tone tone, Material? material = null, bool moves = false) =>
        Put(name, at, b => b.Block(0, 0, 0, size.X, size.Y, size.Z, tone), material, moves: moves);

    /// <summary>
    /// Tiles run from -half to half: 5 gives 11 by 11 in one mesh. Each is .98 wide, which leaves a
    /// joint of .02, and its top lies at height 0. Odd sums, negative ones too, take the darker
    /// tone.
    /// </summary>
    protected void Floor(int half) => Put("Floor", default, b =>
        {
            for (int x = -half; x <= half; x++)
            for (int z = -half; z <= half; z++)
                b.Box(new(x - .49f, -.2f, z - .49f), new(x + .49f, 0, z + .49f), .02f, Stone.Vary((x + z) % 2 == 0 ? 1 : .94f));
        });

    protected Label Caption(string text)
    {
        // Filled inside the callback, so AddCanvas has to run that before it returns.
        Label label = null!;
        Stage.AddCanvas("Caption", 0, ui =>
            label = ui.Label(text, new TextStyle(Face.Bold, 24, Tint.Of(0x3A2418)), Place.At(24, 20, 1200, 60), Align.TopLeft)
        );
        return label;
    }
}
