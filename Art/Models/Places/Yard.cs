/*
 * Builds the yard once, in OnCreate, from the mood and palette set before. The ground comes first,
 * because the gatehouse and pennant are placed from its props and the petals read its terrain. The
 * people follow, then the camera, and last the light, which needs the camera. Ground, Surroundings
 * and Surveyor are null until OnCreate has run.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Places;

/// <summary>The gatehouse yard as it lies in the air: the first place that anybody sees, with its people.</summary>
public sealed class Yard : Component
{
    private const string Map = """
        ~~~~~~~~~~~~
        ~~~#...#."~~
        ~T".....i."'
        "".b......""
        '"........."
        "c...//..###
        "Mt.....##$#
        ,.......1..-
        fI.p.r..----
        "......1..."
        ~"..s..9..L"
        ~~--..---."~
        """;
    private const string Heights = """
        222222222222
        222222222222
        222222222222
        222222222222
        222222222222
        000001100000
        000000000000
        000000000000
        000000000000
        000000000000
        000000000000
        000000000000
        """;

    public string Mood { get; set; } = Look.Mood.Act1Day;
    public Palette Palette { get; set; } = Palette.Act1;

    public Diorama Ground { get; private set; } = null!;
    public Surroundings Surroundings { get; private set; } = null!;
    public Walker Surveyor { get; private set; } = null!;

    protected override void OnCreate()
    {
        // 'M' and 's' show where two of the people stand. Legend knows neither and would throw, so
        // both become plain floor; the people are placed below by coordinates close to those
        // cells.
        Ground = Object
            .Add("Ground")
            .Add<Diorama>(d => (d.Palette, d.Map, d.Heights) = (Palette, Map.Replace('M', '.').Replace('s', '.'), Heights));
        // The back rows have height 2, worth .75, so the gate is lifted by as much. Its x is the
        // middle of the opening between the walls at 3 and 7.
        var gate = new Vector3(5, .75f, 10);
        Ground.Props["gatehouse"].Place(Object, gate);
        Ground.Props["gate"].Place(Object, gate);
        var pennant = Ground.Props["pennant"].Place(Object, gate + Gatehouse.Spire).Get<Clips>()!;
        pennant.Play("Wave");
        // The petals need the finished terrain, both to find floor and to lie at its height.
        Object.Show("Petals", Petals.Make(Ground.Terrain, new(2.5f, 8.5f), 5, 70), shadow: false);

        Person("Maud", Moor.Maud.Make(), new(1.15f, 0, 4.95f), 75).Get<States>()!.Play("Write");
        Person("Delver", Moor.Delver(), new(3, 0, 1.55f), 150);
        // Person has put the Figure on the object by the time the Walker is added.
        Surveyor = Person("Surveyor", Moor.Surveyor.Make(), new(4, 0, 1.35f), 160).Add<Walker>();

        var camera = Object.Add("Camera").Add<Camera>();
        Surroundings = Object.Add("Surroundings").Add<Surroundings>(s => (s.Mood, s.Camera) = (Mood, camera));
        Surroundings.Aim(42, 52, new(5.5f, 0, 6.55f));
        // The first two lamps stand at the lit lamp post and the campfire of the map, the third
        // before the gatehouse. In the default mood, Act1Day, Shine ignores all three.
        Surroundings.Shine(new(1, 1.3f, 3), 4.2f, new(2.2f, 1.15f, .42f));
        Surroundings.Shine(new(0, .3f, 3), 2.4f, new(1.8f, .7f, .2f));
        Surroundings.Shine(new(4, 2.1f, 9.2f), 2.6f, new(1.1f, .65f, .28f));
    }

    private SceneObject Person(string name, Being being, Vector3 at, float turn) => Object.Add(name, o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler) = (at, new(0, turn, 0));
            o.Add<Figure>(f => f.Being = being);
        });
}
