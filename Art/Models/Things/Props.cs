/*
 * Turns a static table of recipes into finished props, in the colours of one palette. The indexer
 * looks up the bare name, runs the recipe through Build, wraps the mesh and the settings of the
 * entry in a Prop, and keeps that for the next time. The table is shared by all instances, while
 * the made props belong to one instance, because their meshes, shine and stirring depend on its
 * palette. Addresses with a folder serve All, PartsOf and MovementsOf, which read the table
 * without building a mesh.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// The things of an act, with the foot at the origin and the front towards the viewer (-z). All about a thing stands in its recipe; each
/// is built when it is first asked for.
/// </summary>
public sealed class Props(Palette palette)
{
    /// <summary>Around what can be used now, as around a button; 0 where nobody ever uses them.</summary>
    public float Ink { get; init; } = .045f;

    /// <summary>
    /// Draws one thing into the builder. The table is static and knows no palette, so a recipe gets
    /// it with each call. The same recipe may run twice, once with the normal palette and once with
    /// palette.Dull, so a colour that should fade has to come from the argument. Lambdas in the
    /// table fill in further arguments, such as the 3, 4 or 6 of Counting.Slate.
    /// </summary>
    private delegate void Recipe(MeshBuilder builder, Palette palette);

    /// <param name="Foot">how far around its middle it keeps the light off the ground</param>
    private sealed record Entry(float Foot, Recipe Build, Vector3 Hinge = default, params Clip[] Moves)
    {
        /// <summary>What it is to a location.</summary>
        public Card Card { get; init; } = Card.Scenery;

        /// <summary>Where its lamp burns, or its accent shines.</summary>
        public Vector3? Shine { get; init; }
        /// <summary>
        /// Read only together with Shine: without a place there is no Shine object, and a flame set
        /// here has no effect. Entries that give a place but no flame, such as lever and valve, get
        /// the default value of Flame.
        /// </summary>
        public Flame Flame { get; init; }

        /// <summary>What of it has the colour of light.</summary>
        public Glass? Glass { get; init; }

        /// <summary>What it does by itself.</summary>
        public Stirring.Stir? Stir { get; init; }

        /// <summary>What scripts may let it do: the clips of its moving part, by the names that plans use.</summary>
        public (string Movement, string Clip)[] Movements { get; init; } = [];

        /// <summary>What scripts take away and put back, all of one form.</summary>
        public (Recipe Build, IEnumerable<Vector3> Places)? Parts { get; init; }
    }

    /// <summary>Scenery that is tapped at its upper end, too.</summary>
    private static Card Tall(float width, float height) => Card.Scenery with { Size = new(width, height, .9f) };

    /// <summary>By the folder and the name under which plans find them. No two names are the same.</summary>
    private static readonly Dictionary<string, Entry> Recipes = new()
    {
        ["Floor/seam"] = new(0, Buildings.Seam),
        ["Floor/planks"] = new(0, Waterworks.Planks) { Card = new(AssetKind.Floor) },

        ["Floor/raft"] = new(0, Waterworks.Raft) { Card = new(AssetKind.DraggablePlatform, new(1, .1f, 1)) },
        ["Floor/plate"] = new(0, Movables.Plate),
        ["Floor/ring"] = new(0, Movables.Ring),

        ["Nature/tree"] = new(.1f, Nature.Tree),
        ["Nature/fern"] = new(.1f, Waterworks.Fern),

        ["Furniture/table"] = new(.3f, Furniture.Table),
        ["Furniture/bench"] = new(.2f, Furniture.Bench),
        ["Furniture/crates"] = new(.35f, Furniture.Crates),
        ["Furniture/stool"] = new(.1f, Furniture.Stool),
        ["Furniture/lamppost"] = new(.15f, (b, p) => Lights.LampPost(b, p, false)) { Card = Tall(.7f, 1.62f) },
        ["Furniture/lamppostlit"] = new(.15f, (b, p) => Lights.LampPost(b, p, true))
        {
            Card = Tall(.7f, 1.62f),
            Shine = new(0, 1.28f, 0),
            Flame = Flame.Lamp,
        },
        // dead; what burns in it is the part that scripts put in
        ["Furniture/walllamp"] = new(0, (b, p) => Lights.WallLamp(b, p, false))
        {
            Shine = new(0, .42f, .25f),
            Flame = Flame.Lamp,
            Parts = (Lights.Wick, [default]),
        },
        ["Furniture/walllamplit"] = new(0, (b, p) => Lights.WallLamp(b, p, true)) { Shine = new(0, .42f, .25f), Flame = Flame.Lamp },
        ["Furniture/campfire"] = new(.22f, Lights.Campfire) { Shine = new(0, .2f, 0), Flame = Flame.Fire },
        ["Furniture/tripod"] = new(.1f, Furniture.Tripod),
        ["Furniture/wagon"] = new(.4f, Furniture.Wagon),
        ["Furniture/wheel"] = new(.1f, Furniture.Wheel),
        ["Furniture/sign"] = new(.08f, Touchables.Sign) { Card = new(AssetKind.Sign, new(.8f, 1.1f, .6f)) },
        ["Furniture/shelf"] = new(.35f, Furniture.Shelf),
        ["Furniture/scale"] = new(.2f, Instruments.Scale, new(0, .78f, 0), Moves.Beam) { Movements = [("swing", "Idle")] },

        ["Furniture/washtub"] = new(0, Waterworks.Washtub) { Stir = Stirring.Floats },
        ["Furniture/weight"] = new(.12f, Counting.Weight),
        ["Furniture/tally"] = new(0, Counting.Tally) { Parts = (Counting.Stud, Counting.Holes) },
        ["Furniture/slatethree"] = new(0, (b, p) => Counting.Slate(b, p, 3)),
        ["Furniture/slatefour"] = new(0, (b, p) => Counting.Slate(b, p, 4)),
        ["Furniture/slatesix"] = new(0, (b, p) => Counting.Slate(b, p, 6)),

        ["Tile/chest"] = new(.3f, (b, p) => Touchables.Chest(b, p, p.Wood), new(0, .27f, .21f), Moves.Lid)
        {
            Card = new(AssetKind.Chest),
            Shine = new(0, .24f, -.28f),
            Flame = Flame.Glint,
        },
        ["Tile/premiumchest"] = new(.3f, (b, p) => Touchables.Chest(b, p, Touchables.Violet), new(0, .27f, .21f), Moves.Lid)
        {
            Card = new(AssetKind.Chest),
            Shine = new(0, .24f, -.28f),
            Flame = Flame.Glint,
        },
        ["Tile/lever"] = new(.22f, Touchables.Lever, new(0, .08f, 0), Moves.Arm)
        {
            Card = new(AssetKind.Lever),
            Shine = new(.31f, .52f, 0),
        },
        ["Tile/button"] = new(.25f, Touchables.Button, default, Moves.Knob) { Card = new(AssetKind.Button) },
        ["Tile/door"] = new(0, Touchables.FramedDoor, new(-.4f, 0, 0), Moves.Leaf)
        {
            Card = new(AssetKind.Door, new(1, 1.2f, .5f)),
            Shine = default(Vector3),
            Flame = Flame.Doorway,
        },
        ["Tile/gate"] = new(0, Touchables.Gate, new(-.63f, 0, LitThreshold.Door), Moves.Leaf)
        {
            Card = new(AssetKind.Door, new(1.3f, 1.5f, 1.3f)),
            Shine = new(0, 0, -1.35f),
            Flame = Flame.Threshold,
        },
        ["Tile/entrance"] = new(0, Buildings.Entrance) { Card = new(AssetKind.Entrance, new(1, .3f, 1)) },
        ["Tile/knocker"] = new(.25f, Touchables.Knocker, new(0, .64f, -.1f), Moves.Ring)
        {
            Card = new(AssetKind.Button) { Use = Card.Bell },
            Shine = new(0, .5f, -.16f),
        },
        ["Tile/ladder"] = new(.1f, Touchables.Ladder, new(0, 1.7f, .47f), Moves.Roll) { Card = new(AssetKind.Ladder, new(.8f, 1.2f, .8f)) },
        ["Tile/lifter"] = new(0, Instruments.Lifter) { Card = new(AssetKind.Elevator) { Size = new(1, .1f, 1) } },
        ["Tile/mirror"] = new(.22f, Instruments.Mirror, default, Moves.Mirror) { Card = new(AssetKind.LaserMirror) },
        ["Tile/lasersource"] = new(.25f, Instruments.Source)
        {
            Card = new(AssetKind.LaserSource),
            Glass = new("source glass", new(0, .52f, .26f), Instruments.SourceGlass),
        },
        ["Tile/lasertarget"] = new(.25f, Instruments.Target)
        {
            Card = new(AssetKind.LaserTarget),
            Glass = new("target glass", new(0, .56f, 0), Instruments.TargetGlass),
        },
        ["Tile/filter"] = new(.33f, Instruments.Filter)
        {
            Card = new(AssetKind.LaserFilter),
            Glass = new("filter glass", new(0, .52f, 0), Instruments.FilterGlass),
        },
        ["Tile/block"] = new(.4f, Instruments.Block) { Card = new(AssetKind.Draggable) },
        ["Tile/ball"] = new(.27f, Movables.Ball, new(0, Movables.BallRadius, 0))
        {
            Card = new(AssetKind.Draggable),
            Stir = Stirring.Rolls(Movables.BallRadius),
        },
        ["Tile/barrel"] = new(.34f, Movables.Barrel) { Card = new(AssetKind.Draggable) },
        ["Tile/key"] = new(.3f, (b, p) => b.Put(default, default, () => Movables.Key(b, p), 1.25f)) { Card = new(AssetKind.Draggable) },
        ["Tile/barrow"] = new(.34f, (b, p) => b.Put(default, default, () => Movables.Barrow(b, p), 1.2f))
        {
            // The recipe is put at 1.2 times its size, which brings the top of the knob on the
            // winch from .71 + .08 = .79 up to .948. The height of .95 just takes that in, so
            // change both together.
            Card = new(AssetKind.Draggable, new(.9f, .95f, .9f)),
        },
        ["Tile/lampstone"] = new(.3f, Movables.Lampstone)
        {
            Card = new(AssetKind.Draggable),
            Shine = new(0, .4f, 0),
            Flame = Flame.Lamp,
        },
        ["Tile/valve"] = new(.12f, Touchables.Valve, new(0, .62f, -.12f), Moves.Wheel)
        {
            Card = new(AssetKind.WaterValve),
            Shine = new(0, .62f, -.2f),
        },
        ["Tile/lock"] = new(.28f, Touchables.CombinationLock, new(0, .5f, 0), Moves.Knob) { Card = new(AssetKind.CombinationLock) },
        ["Tile/pickup"] = new(.15f, Touchables.Parcel)
        {
            Card = new(AssetKind.Pickup),
            Shine = new(0, .2f, 0),
            Flame = Flame.Glint,
        },
        ["Tile/float"] = new(.15f, Touchables.Float)
        {
            Card = new(AssetKind.Pickup),
            Shine = new(0, .25f, 0),
            Flame = Flame.Glint,
        },

        // what belongs together has the same sign: over a door, and at the foot of what opens it
        ["Sign/circleabove"] = new(0, (b, _) => Signs.Above(b, Signs.Form.Circle)),
        ["Sign/circlebelow"] = new(0, (b, _) => Signs.Below(b, Signs.Form.Circle)),
        ["Sign/triangleabove"] = new(0, (b, _) => Signs.Above(b, Signs.Form.Triangle)),
        ["Sign/trianglebelow"] = new(0, (b, _) => Signs.Below(b, Signs.Form.Triangle)),
        ["Sign/circleeye"] = new(0, (b, _) => Signs.OverEye(b, Signs.Form.Circle)),
        ["Sign/triangleeye"] = new(0, (b, _) => Signs.OverEye(b, Signs.Form.Triangle)),
        ["Sign/diamondeye"] = new(0, (b, _) => Signs.OverEye(b, Signs.Form.Diamond)),
        ["Sign/diamondbelow"] = new(0, (b, _) => Signs.Below(b, Signs.Form.Diamond)),
        ["Sign/diamondarch"] = new(0, (b, _) => Signs.OnArch(b, Signs.Form.Diamond)),

        ["Building/gatehouse"] = new(0, Gatehouse.Add),
        ["Building/kiln"] = new(.9f, Buildings.Kiln) { Shine = new(0, .4f, -1.7f), Flame = Flame.Oven },
        ["Building/lanternarch"] = new(0, Gatehouse.AddLanternArch),
        ["Building/lift"] = new(0, Buildings.LiftTower, new(0, 2.3f, -.82f), Moves.Bell)
        {
            Movements = [("ring", "Idle")],
            Stir = Stirring.Balances,
        },
        ["Building/compass"] = new(0, CompassRose.Add),
        ["Building/column"] = new(.27f, Buildings.Column),
        ["Building/pennant"] = new(0, (b, _) => Gatehouse.AddPennant(b), default, Moves.Cloth),
        ["Building/goalflag"] = new(0, Gatehouse.AddFlag),
        ["Building/pumpwheel"] = new(0, Waterworks.PumpWheel, new(0, 1.75f, 0), Moves.Pump) { Movements = [("turn", "Use")] },
        ["Building/wool"] = new(0, TallThings.Wool) { Card = Tall(2.1f, 2f) },
        ["Building/abacus"] = new(0, TallThings.Abacus, default, Moves.Beads) { Card = Tall(3.9f, 2.6f), Movements = [("count", "Use")] },
        ["Building/largemirror"] = new(0, TallThings.Mirror) { Card = Tall(2.6f, 2.4f) },
        ["Building/largebell"] = new(0, TallThings.Bell) { Card = Tall(2.9f, 2.6f) },
        ["Building/largetap"] = new(0, TallThings.Tap) { Card = Tall(2.9f, 2.5f) },
        ["Building/crane"] = new(0, TallThings.Crane) { Card = Tall(3.6f, 3.1f) },
        ["Building/candle"] = new(0, TallThings.Candle) { Card = Tall(2.2f, 1.7f) },
        ["Building/spectacles"] = new(0, TallThings.Spectacles) { Card = Tall(3.4f, 1.7f) },
        ["Building/pipe"] = new(0, Waterworks.Pipe),
        ["Building/grate"] = new(0, Waterworks.Grate),
    };

    /// <summary>
    /// The same entries under the name behind the slash: "Tile/chest" becomes "chest", and a key
    /// without a slash would stay whole, as -1 + 1 is 0. Two folders with the same name in them
    /// make ToDictionary throw, and then the class cannot be used at all. Static fields are set
    /// from top to bottom, so this has to stay below Recipes. All pairs the two dictionaries by
    /// position, so neither may be changed after this.
    /// </summary>
    private static readonly Dictionary<string, Entry> ByName = Recipes.ToDictionary(
        static r => r.Key[(r.Key.IndexOf('/') + 1)..],
        static r => r.Value
    );

    /// <summary>
    /// Filled by the indexer alone, under the bare name. Whoever asks again gets the same Prop, so
    /// everything placed from it shares one mesh.
    /// </summary>
    private readonly Dictionary<string, Prop> _made = [];

    /// <summary>"Tile/chest" is the chest.</summary>
    internal static IEnumerable<(string Address, string Name, Card Card)> All =>
        Recipes.Zip(ByName, static (r, n) => (r.Key, n.Key, r.Value.Card));
    /// <summary>
    /// These are the names that the indexer takes. PartsOf and MovementsOf want the whole address
    /// instead, and answer a bare name with 0 or an empty list, as they do any unknown one.
    /// </summary>
    public static IReadOnlyCollection<string> Names => ByName.Keys;

    /// <summary>How many parts of "Furniture/tally" scripts may take away.</summary>
    public static int PartsOf(string address) => Recipes.GetValueOrDefault(address)?.Parts?.Places.Count() ?? 0;

    /// <summary>What scripts may let "Building/lift" do, in the order of its slots.</summary>
    public static List<string> MovementsOf(string address) =>
        [.. Recipes.GetValueOrDefault(address)?.Movements.Select(static m => m.Movement) ?? []];

    /// <summary>
    /// Takes "chest", not "Tile/chest".
    /// </summary>
    public Prop this[string name]
    {
        get
        {
            if (_made.TryGetValue(name, out var made))
                return made;
            // An unknown name throws KeyNotFoundException here, before anything is built or kept.
            var entry = ByName[name];
            // Kept only once all of it is built, so a recipe that throws leaves no half-made prop
            // behind and runs again at the next call. The test on Shine asks whether a place was
            // given, not whether it differs from zero: the door's default(Vector3) is the origin
            // and does shine, while a bare default there would be null and would not.
            return _made[name] = new Prop(
                name,
                Build(name, entry, palette),
                entry.Foot,
                entry.Hinge,
                entry.Moves,
                entry.Shine is { } at ? new Shine(at, entry.Flame, palette) : null
            )
            {
                // The stirring of an entry takes a palette, which Prop does not pass on, so the
                // lambda binds it here. A loose part is built at once as an entry of its own, with
                // foot 0 and no hinge, and one mesh serves all its places: those of the tally come
                // from Counting.Holes, the wall lamp has a single one. The dull mesh waits in a
                // Lazy until somebody asks for its value, and exists only for entries whose card
                // is touched; for others Dull stays null, and Prop.On adds no Gilding.
                Glass = entry.Glass,
                Movements = entry.Movements,
                Stir = entry.Stir is { } stir ? (o, part) => stir(o, part, palette) : null,
                Parts = entry.Parts is var (part, places) ? new(Build(name + ", part", new(0, part), palette), [.. places]) : null,
                Dull = entry.Card.IsTouched ? new(() => Build(name + ", dull", entry, palette.Dull)) : null,
            };
        }
    }

    /// <summary>
    /// The palette given here hides the one of the class on purpose: the indexer passes the normal
    /// one for the thing and its part, and palette.Dull for the dull mesh. It cannot be static,
    /// since it reads Ink.
    /// </summary>
    private Mesh Build(string name, Entry entry, Palette palette)
    {
        // All of this is set before the recipe runs, so that the recipe can build on it. Hinge has
        // to be the value that the Prop gets, because Prop.On hangs the moving part there. Ink
        // needs both a touched card and a palette that is not dull: such a thing gets .045 unless
        // Ink was set otherwise, and its own dull mesh gets 0.
        var builder = new MeshBuilder
        {
            Hinge = entry.Hinge,
            IsDull = palette.IsDull,
            Ink = entry.Card.IsTouched && !palette.IsDull ? Ink : 0,
        };
        // Each call has a fresh builder, so a Glow that one recipe leaves set cannot reach the
        // next mesh.
        entry.Build(builder, palette);
        // The name tells the meshes of one thing apart, as in "tally" and "tally, part".
        return builder.Build(name);
    }
}
