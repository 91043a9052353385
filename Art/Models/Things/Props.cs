using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Things;

/// <summary>The things of an act by name, with the foot at the origin and the front towards the viewer (-z). Each is built when it is first asked for.</summary>
public sealed class Props(Palette palette)
{
    private delegate void Recipe(MeshBuilder builder, Palette palette);

    private static readonly Dictionary<string, (Recipe Build, Vector3? Hinge, Clip? Clip)> Recipes = new()
    {
        ["lamp post"] = ((b, p) => Lights.LampPost(b, p, false), null, null),
        ["lamp post lit"] = ((b, p) => Lights.LampPost(b, p, true), null, null),
        ["campfire"] = (Lights.Campfire, null, null),
        ["bench"] = (Furniture.Bench, null, null),
        ["table"] = (Furniture.Table, null, null),
        ["crates"] = (Furniture.Crates, null, null),
        ["tripod"] = (Furniture.Tripod, null, null),
        ["wagon"] = (Furniture.Wagon, null, null),
        ["tree"] = (Nature.Tree, null, null),
        ["column"] = (Buildings.Column, null, null),
        ["compass rose"] = (CompassRose.Add, null, null),
        ["gatehouse"] = (Gatehouse.Add, null, null),
        ["pennant"] = (Gatehouse.AddPennant, Vector3.Zero, Touchables.Wave),
        ["chest"] = ((b, p) => Touchables.Chest(b, p, p.Wood), Touchables.Lid, Touchables.OpenLid),
        ["chest premium"] = ((b, p) => Touchables.Chest(b, p, Touchables.Violet), Touchables.Lid, Touchables.OpenLid),
        ["door"] = ((b, p) => Touchables.Door(b, p, false), Touchables.DoorPost, Touchables.OpenDoor),
        ["door locked"] = ((b, p) => Touchables.Door(b, p, true), Touchables.DoorPost, Touchables.OpenDoor),
        ["lever"] = (Touchables.Lever, new(0, .08f, 0), Touchables.Pull),
        ["button"] = (Touchables.Button, Vector3.Zero, Touchables.Push),
        ["valve"] = (Touchables.Valve, new(0, .62f, -.12f), Touchables.TurnWheel),
        ["mirror"] = (Touchables.Mirror, Vector3.Zero, Touchables.TurnMirror),
        ["ladder"] = (Touchables.Ladder, null, null),
        ["sign"] = (Touchables.Sign, null, null),
    };

    private readonly Dictionary<string, Prop> _made = [];

    public static IReadOnlyCollection<string> Names => Recipes.Keys;

    public Prop this[string name]
    {
        get
        {
            if (_made.TryGetValue(name, out var made)) return made;
            var (build, hinge, clip) = Recipes[name];
            var builder = new MeshBuilder { Hinge = hinge ?? default };
            build(builder, palette);
            return _made[name] = new Prop(name, builder.Build(name), hinge, clip);
        }
    }
}
