/*
 * Builds one fixed scene in OnCreate: a walled room from the drawn map, props in it, a laser path,
 * two people, then camera, light and shadow casters. The laser is staged by hand: source and
 * target are told their colour, and two beams are drawn between typed-in points, with no
 * reflection computed. Whoever moves source, mirror or target must move the beams and the lamps
 * along with it.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Places;

/// <summary>A corner of the drowned galleries: brick, green light through a grate that nobody sees, and a beam over the water.</summary>
public sealed class Gallery : Component
{
    private const string Map = """
        ############
        #...www....#
        #...www....#
        #...www....#
        #...www....#
        #...www....#
        #...www....#
        #.1.wwwwwww#
        #...wwwwwww#
        #...wwwwwww#
        """;
    /// <summary>
    /// A digit is worth .375, so the walls at 3 rise to 1.125 while the floor and the water stay at
    /// 0.
    /// </summary>
    private const string Heights = """
        333333333333
        300000000003
        300000000003
        300000000003
        300000000003
        300000000003
        300000000003
        300000000003
        300000000003
        300000000003
        """;
    private const LaserColorId Red = LaserColorId.COLOR_RED;

    public Surroundings Surroundings { get; private set; } = null!;

    protected override void OnCreate()
    {
        var ground = Object.Add("Ground").Add<Diorama>(d => (d.Palette, d.Map, d.Heights) = (Palette.Act2, Map, Heights));
        // Positions are map cells, with z counted from below: the last line of the map is z 0 and
        // the first is z 9.
        SceneObject Put(string name, float x, float z, float turn = 0, float y = 0) =>
            ground.Props[name].Place(ground.Object, new(x, y, z), turn);
        for (int x = 1; x < 11; x++)
            Put("pipe", x, 8, y: .35f);
        Put("grate", 5, 8);
        Put("valve", 2, 8, y: .1f);
        // These three cells are the water between the two floors, so the planks make a bridge at z
        // 4.
        for (int x = 4; x <= 6; x++)
            Put("planks", x, 4);
        foreach (var (x, z) in new[] { (1f, 7f), (1, 4), (10, 7) })
            Put("fern", x, z);
        Put("lasersource", 1, 5, 90).GetBelow<IColoredGlass>()!.Show([Red], burns: true);
        Put("mirror", 9, 5, 180);
        Put("lasertarget", 9, 8).GetBelow<IColoredGlass>()!.Show([Red], burns: true);
        // The beam leaves the source .24 beside the middle of its cell and runs along z 5 to the
        // mirror at x 9; the second one goes from there to the target at z 8.
        Shine(new(1.24f, .52f, 5), new(9, .6f, 5));
        Shine(new(9, .6f, 5), new(9, .6f, 8));
        Person(Moor.Surveyor.Make(), new(8, 0, 4), 80);
        Person(Moor.Delver("Midnight"), new(7.5f, 0, 3.1f), 130);

        var camera = Object.Add("Camera").Add<Camera>();
        Surroundings = Object
            .Add("Surroundings")
            .Add<Surroundings>(s => (s.Mood, s.Camera, s.Place) = (Mood.Act2, camera, (default, new(11, 9))));
        Surroundings.Aim(23.5f, 52, new(5.5f, 0, 5.2f));
        // One lamp at the target and one at the mirror, taking two of the four that Surroundings
        // has. They work because the mood is not Act1Day, in which Shine does nothing.
        Surroundings.Shine(new(9, .8f, 8), 2.2f, new(1.5f, .35f, .28f));
        Surroundings.Shine(new(9, .7f, 5), 2.2f, new(1.5f, .35f, .28f));
        var caps = new MeshBuilder();
        // Centred on x 10.2 and 3.6 wide, this slab covers x 8.4 to 12; the next one covers z 7.9
        // to 11.3.
        caps.Block(10.2f, 0, 4, 3.6f, .05f, 24, Palette.Act2.Iron, 0); // the caps of two walls lie in the dark
        caps.Block(4, 0, 9.6f, 24, .05f, 3.4f, Palette.Act2.Iron, 0);
        Object.Show("Dark above", caps.Build("dark above"), new(0, 6, 0)).Object.Layer = SceneObject.ShadowLayer;
    }

    private void Shine(Vector3 from, Vector3 to) => Object.Add("Beam", o =>
        {
            o.Transform.LocalPosition = from;
            o.Add<Beam>(b => b.Shine(to, Red, goesOut: false));
        });

    private void Person(Being being, Vector3 at, float turn) => Object.Add("Person", o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler) = (at, new(0, turn, 0));
            o.Add<Figure>(f => f.Being = being);
        });
}
