/*
 * Puts together the camp scene when its component is created: ground, houses, lamp tower, tents,
 * furniture, people, and last the light and camera. Most things are children of this object,
 * placed by hand in coordinates that have to agree with Map and Heights. After that the class acts
 * only when a house reports a change, and then hands the ground lamps out anew. Other code reaches
 * the houses by name through the indexer, and the light through Surroundings.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Camp;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World;
using Quarrymoor.World.Camp;

namespace Quarrymoor.Art.Models.Places;

/// <summary>The camp in the evening: a ring of houses around a lamp tower that has gone cold. It brings its own light and camera.</summary>
public sealed class CampPlace : Component
{
    /// <summary>
    /// Has 13 rows of 18 characters, as Heights does, and the two are read cell against cell: the
    /// two slashes in the sixth row stand where Heights has its two 1s, between the upper level 2
    /// and the lower level 0. Change both together.
    /// </summary>
    private const string Map = """
        ~~"T"'"":"'"T"'~~~
        ~""':......:."'"'~
        ""'.............'~
        "................"
        '................:
        "...//..........""
        "...............'"
        ".................
        '................"
        "................'
        ""..............""
        ~"'............"~~
        ~~":"'....'":"'~~~
        """;
    private const string Heights = """
        222222222222222222
        222222222222222222
        222222222222222222
        222222222222222222
        222222222222222222
        000011000000000000
        000000000000000000
        000000000000000000
        000000000000000000
        000000000000000000
        000000000000000000
        000000000000000000
        000000000000000000
        """;

    /// <summary>From where all of it is seen: once the tower burns, from a little lower, with more of the sky that it lights.</summary>
    private static readonly (string CampUnlockId, float Distance, float Tilt)[] DefaultCameraPositions =
    [
        ("", 43, 50),
        ("towerone", 44, 48.5f),
        ("towertwo", 45, 47),
    ];

    private readonly Dictionary<string, House> _houses = [];
    private Props _props = null!;

    public Surroundings Surroundings { get; private set; } = null!;
    /// <summary>
    /// Filled in OnCreate from House.Names; a name that is not among them throws a
    /// KeyNotFoundException.
    /// </summary>
    public House this[string name] => _houses[name];

    /// <summary>
    /// The order matters: Furnish takes its pieces from the _props that the ground supplies, and
    /// Light hooks itself to the houses, so ground and houses have to exist first.
    /// </summary>
    protected override void OnCreate()
    {
        var ground = Object
            .Add("Ground")
            .Add<Diorama>(d =>
            {
                d.Map = Map;
                d.Heights = Heights;
                d.Seed = 5;
                d.Whole = true;
            });
        _props = ground.Props;
        foreach (string name in House.Names)
            _houses[name] = Object.Add(name).Add<House>(h => h.Name = name);
        // All three states of the tower are built at once, on the same spot, and handed over with
        // the unlock id that each belongs to. The ids are the same as in DefaultCameraPositions.
        Object
            .Add("Lamp tower")
            .Add<CampSwitchableObjectBehaviour>(s =>
                s.ObjectGroups = [new("", Tower(0)), new("towerone", Tower(1)), new("towertwo", Tower(2))]
            );
        Tent(new(0x2F8C8F, 0x236C7A, 0x66BDB5, 0x1E4A61), new(10.9f, 0, 6.3f), 8);
        Tent(new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458), new(12.8f, 0, 6.4f), -7);
        // The ends of the line are given in camp coordinates within the recipe itself, so the
        // object stays at the origin, unturned.
        Landmark("Washing", (b, p) => Landmarks.WashingLine(b, p, new(8.8f, 2.5f, 5.3f), new(12.75f, 1.2f, 5.6f)), default, 0);
        Furnish();
        People();
        Light();
    }

    private SceneObject Landmark(string name, Action<MeshBuilder, Palette> recipe, Vector3 at, float turn, float scale = 1)
    {
        var builder = new MeshBuilder();
        recipe(builder, Palette.Act1);
        var shown = Object.Show(name, builder.Build(name), at, turn: turn);
        shown.Transform.LocalScale = new(scale);
        return shown.Object;
    }

    private void Tent(Tone cloth, Vector3 at, float turn) =>
        Landmark("Tent", (b, p) => Landmarks.Tent(b, p, cloth), at, turn, 1.2f).CanBeTapped(1.5f, 1.2f);

    /// <summary>
    /// Adds one halo for each burning storey, at heights 1 and 1.5 when two burn, and none for a
    /// cold tower.
    /// </summary>
    private SceneObject Tower(int burning)
    {
        var tower = Landmark("Lamp tower", (b, p) => Landmarks.LampTower(b, p, burning), new(8.3f, 0, 5.4f), 0, 1.15f);
        tower.CanBeTapped(1.5f, 2.4f);
        for (int storey = 0; storey < burning; storey++)
            tower
                .Add("Halo", o => o.Add<Halo>(h => (h.Color, h.Radius, h.Strength) = (new(1, .72f, .38f), .8f, .35f)))
                .Transform.LocalPosition = new(0, 1 + storey * .5f, -.5f);
        return tower;
    }

    private void Furnish()
    {
        // The height is not looked up from the ground: pieces on the raised part, here those with
        // z of 8.4 and more, need y = .75 passed in, or they sink into it.
        void Put(string name, float x, float z, float turn = 0, float scale = 1, float y = 0) =>
            _props[name].Place(Object, new(x, y, z), turn).CanBeTapped(.7f, .7f).Transform.LocalScale = new(scale);
        Put("campfire", 8.3f, 2.2f, 0, 1.4f);
        Put("bench", 8.3f, 3.4f);
        Put("bench", 6.4f, 2.5f, -90);
        Put("table", 10.2f, 3.1f, -20);
        Put("crates", 11.2f, 1.1f, 15);
        Put("stool", 9.4f, 1.4f);
        Put("tripod", 5.6f, .9f, 0);
        Put("crates", 5.9f, 9.6f, -20, 1, .75f);
        Put("shelf", 11.2f, 10.6f, 0, 1, .75f);
        Put("lamppost", 6.6f, 8.4f, 0, 1, .75f);
        Put("lamppost", 16.1f, 8.4f, 0, 1, .75f);
    }

    private void People()
    {
        // Person has added the Figure by the time it returns, and States must be there by then,
        // since it is fetched and used at once.
        Person("Maud", Moor.Maud.Make(), new(10.4f, 0, 3.8f), 170).CanBeTapped(1.5f, 1.3f).Get<States>()!.Play("Write");
        Person("Pell", Moor.Pell.Make(), new(12.1f, 0, .9f), 200); // whoever taps him means his wagon
        Person("Surveyor", Moor.Surveyor.Make(), new(7.2f, 0, .9f), 140).CanBeTapped(.9f, 1.3f);
        Person("Delver", Moor.Delver(), new(8.8f, 0, 1.1f), 330).CanBeTapped(.7f, .7f).Add<CampDelver>();
    }

    private SceneObject Person(string name, Being being, Vector3 at, float turn) => Object.Add(name, o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler) = (at, new(0, turn, 0));
            o.Add<Figure>(f => f.Being = being);
        });

    private void Light()
    {
        var camera = Object.Add("Camera").Add<Camera>();
        Surroundings = Object
            .Add("Surroundings")
            .Add<Surroundings>(s => (s.Mood, s.Camera, s.Place) = (Mood.Act1Evening, camera, (default, new(16.5f, 12))));
        // beside the fire a lamp is no more than a glow
        (Surroundings.Light.FxPlayerLightParams.LightColor, Surroundings.Light.FxPlayerLightParams.LightMultply) = (
            new(.62f, .3f, 0, 1),
            .6f
        );
        // LastReached gives back an index into the ids it is passed, so these have to keep the
        // order of DefaultCameraPositions: 1 means "towerone", with distance 44 and tilt 48.5.
        // Without a presentation context it is passed null for the game model.
        var view = DefaultCameraPositions[
            CampSwitchableObjectBehaviour.LastReached(
                ThornEngineBehavior<PresentationContext>.Context?.GameModelContext,
                [.. DefaultCameraPositions.Select(static v => v.CampUnlockId)]
            )
        ];
        Object.Add<Framing>(f =>
        {
            f.Surroundings = Surroundings;
            f.Point = new(8.4f, 0, 6.4f);
            f.Distance = view.Distance;
            f.Tilt = view.Tilt;
            f.Width = 19.5f;
        });
        Surroundings.Shine(new(8.3f, 1.1f, 1.7f), 4.6f, new(2.4f, 1.1f, .36f));
        // Only hooks up the handler; the lamps are first set when a house reports a change. The
        // assignment replaces a handler set earlier.
        foreach (var house in _houses.Values)
            house.Changed = LightTheGround;
    }

    /// <summary>Three houses in which something waits can also light the ground before them.</summary>
    private void LightTheGround()
    {
        // Lamps 1 to 3 are written on each call, and those without a house are cleared, or a house
        // that no longer waits would keep its light. With two lit houses, lamps 1 and 2 shine and
        // 3 goes out; a fourth lit house gets none.
        var lit = _houses.Values.Where(static h => h.Waits && !h.IsCovered).ToArray();
        for (int i = 0; i < 3; i++)
            if (i < lit.Length)
                Mood.SetLamp(Host, i + 1, lit[i].Lamp, 3, new(1.5f, .8f, .32f));
            else
                Mood.SetLamp(Host, i + 1, default, 0, default);
    }
}

file static class Answers
{
    /// <summary>Nothing waits there, but it answers.</summary>
    public static SceneObject CanBeTapped(this SceneObject thing, float width, float height)
    {
        // The centre is raised by half the height so that the box stands on the object's origin: a
        // height of 1.3 reaches from 0 to 1.3. The width serves for depth too.
        thing.Add<Collider>(c => (c.Size, c.Center) = (new(width, height, width), new(0, height / 2, 0)));
        return thing;
    }
}
