using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Motion;

namespace Quarrymoor.Art.Models.Things;

/// <summary>The things of an act by the names that the content uses, with the foot at the origin and the front towards the viewer (-z). Each is built when it is first asked for.</summary>
public sealed class Props(Palette palette)
{
    private delegate void Recipe(MeshBuilder builder, Palette palette);
    /// <param name="Foot">how far around its middle it keeps the light off the ground</param>
    private sealed record Entry(float Foot, Recipe Build, Vector3 Hinge = default, params Clip[] Moves)
    {
        /// <summary>Where its lamp burns, or its accent shines.</summary>
        public Vector3? Shine { get; init; }
        public Flame Flame { get; init; }
    }

    private static readonly Dictionary<string, Entry> Recipes = new()
    {
        // what stands around
        ["table"] = new(.3f, Furniture.Table),
        ["bench"] = new(.2f, Furniture.Bench),
        ["stool"] = new(.1f, Furniture.Stool),
        ["shelf"] = new(.35f, Furniture.Shelf),
        ["crates"] = new(.35f, Furniture.Crates),
        ["tripod"] = new(.1f, Furniture.Tripod),
        ["wagon"] = new(.4f, Furniture.Wagon),
        ["wheel"] = new(.1f, Furniture.Wheel),
        ["sign"] = new(.08f, Touchables.Sign),
        ["lamppost"] = new(.15f, (b, p) => Lights.LampPost(b, p, false)),
        ["lamppostlit"] = new(.15f, (b, p) => Lights.LampPost(b, p, true)) { Shine = new(0, 1.28f, 0), Flame = Flame.Lamp },
        ["walllamp"] = new(0, (b, p) => Lights.WallLamp(b, p, false)),
        ["walllamplit"] = new(0, (b, p) => Lights.WallLamp(b, p, true)) { Shine = new(0, .42f, .25f), Flame = Flame.Lamp },
        ["campfire"] = new(.22f, Lights.Campfire) { Shine = new(0, .2f, 0), Flame = Flame.Fire },
        ["tree"] = new(.1f, Nature.Tree),
        ["column"] = new(.27f, Buildings.Column),
        ["compass"] = new(0, CompassRose.Add),
        ["seam"] = new(0, Buildings.Seam),
        ["entrance"] = new(0, Buildings.Entrance),
        ["gatehouse"] = new(0, Gatehouse.Add),
        ["kiln"] = new(.9f, Buildings.Kiln) { Shine = new(0, .4f, -1.7f), Flame = Flame.Oven },
        ["lanternarch"] = new(0, Gatehouse.AddLanternArch),
        ["pennant"] = new(0, (b, _) => Gatehouse.AddPennant(b), default, Moves.Cloth),
        ["lift"] = new(0, Buildings.LiftTower, new(0, 2.3f, -.82f), Moves.Bell),
        ["scale"] = new(.2f, Instruments.Scale, new(0, .78f, 0), Moves.Beam),
        ["weight"] = new(.12f, Counting.Weight),
        ["slatethree"] = new(0, (b, p) => Counting.Slate(b, p, 3)),
        ["slatefour"] = new(0, (b, p) => Counting.Slate(b, p, 4)),
        ["slatesix"] = new(0, (b, p) => Counting.Slate(b, p, 6)),
        ["pipe"] = new(0, Waterworks.Pipe),
        ["grate"] = new(0, Waterworks.Grate),
        ["planks"] = new(0, Waterworks.Planks),
        ["fern"] = new(.1f, Waterworks.Fern),
        // what belongs together has the same sign: over a lintel, and at the foot of what moves it
        ["circleabove"] = new(0, (b, _) => Signs.Above(b, false)),
        ["triangleabove"] = new(0, (b, _) => Signs.Above(b, true)),
        ["circlebelow"] = new(0, (b, _) => Signs.Below(b, false)),
        ["trianglebelow"] = new(0, (b, _) => Signs.Below(b, true)),
        // what can be touched
        ["chest"] = new(.3f, (b, p) => Touchables.Chest(b, p, p.Wood), new(0, .27f, .21f), Moves.Lid) { Shine = new(0, .24f, -.28f), Flame = Flame.Glint },
        ["premiumchest"] = new(.3f, (b, p) => Touchables.Chest(b, p, Touchables.Violet), new(0, .27f, .21f), Moves.Lid) { Shine = new(0, .24f, -.28f), Flame = Flame.Glint },
        ["door"] = new(0, Touchables.FramedDoor, new(-.4f, 0, 0), Moves.Leaf),
        ["gate"] = new(0, Touchables.Gate, new(-.63f, 0, LitThreshold.Door), Moves.Leaf) { Shine = new(0, 0, -1.35f), Flame = Flame.Threshold },
        ["lever"] = new(.22f, Touchables.Lever, new(0, .08f, 0), Moves.Arm) { Shine = new(.26f, .46f, 0) },
        ["button"] = new(.25f, Touchables.Button, default, Moves.Knob),
        ["knocker"] = new(.25f, Touchables.Knocker, new(0, .64f, -.1f), Moves.Ring) { Shine = new(0, .5f, -.16f) },
        ["valve"] = new(.12f, Touchables.Valve, new(0, .62f, -.12f), Moves.Wheel) { Shine = new(0, .62f, -.2f) },
        ["lock"] = new(.28f, Touchables.CombinationLock, new(0, .5f, 0), Moves.Knob),
        ["ladder"] = new(.1f, Touchables.Ladder),
        ["pickup"] = new(.15f, Touchables.Parcel) { Shine = new(0, .2f, 0), Flame = Flame.Glint },
        ["block"] = new(.4f, Instruments.Block),
        ["plate"] = new(0, Movables.Plate),
        ["ring"] = new(0, Movables.Ring),
        ["smallblock"] = new(.27f, Movables.SmallBlock),
        ["barrel"] = new(.34f, Movables.Barrel),
        ["key"] = new(.3f, (b, p) => b.Put(default, default, () => Movables.Key(b, p), 1.25f)),
        ["barrow"] = new(.34f, (b, p) => b.Put(default, default, () => Movables.Barrow(b, p), 1.2f)),
        ["lampstone"] = new(.3f, Movables.Lampstone) { Shine = new(0, .4f, 0), Flame = Flame.Lamp },
        ["filter"] = new(.22f, Movables.Filter),
        ["lifter"] = new(0, Instruments.Lifter),
        ["mirror"] = new(.22f, Instruments.Mirror, default, Moves.Mirror),
        ["lasersource"] = new(.25f, Instruments.Source),
        ["lasertarget"] = new(.25f, Instruments.Target),
    };

    private readonly Dictionary<string, Prop> _made = [];

    public static IReadOnlyCollection<string> Names => Recipes.Keys;

    public Prop this[string name]
    {
        get
        {
            if (_made.TryGetValue(name, out var made)) return made;
            var entry = Recipes[name];
            var builder = new MeshBuilder { Hinge = entry.Hinge };
            entry.Build(builder, palette);
            return _made[name] = new Prop(name, builder.Build(name), entry.Foot, entry.Hinge, entry.Moves, entry.Shine is { } at ? new Shine(at, entry.Flame, palette.Accent.Side) : null);
        }
    }
}
