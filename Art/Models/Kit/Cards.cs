/*
 * Fits a scene object with the components by which a location knows it, starting from its
 * catalogue folder and its name. Give turns the name into an asset kind, and that kind then
 * settles the collider, its layer and most of the sounds, while the name decides the remaining
 * details. Give looks for Clips on the object, so those must be added before the call.
 * GiveSomebody does the same for people, with fixed numbers instead of tables.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>Gives a thing what locations want to know about it: what it is, how large it is to a finger, what is heard of it.</summary>
internal static class Cards
{
    /// <summary>
    /// These go into the sound fields and the Sounds dictionary; Chest and Door are sounds here,
    /// not asset kinds.
    /// </summary>
    private const int Stone = 2, Rock = 9, Drag = 10, Turn = 11, Chest = 3, Lever = 4, Door = 5, Refusal = 7, Bell = 8;

    /// <summary>
    /// A name that is missing here raises no error: unless Give settles it earlier, it becomes Deco
    /// and so is treated as scenery.
    /// </summary>
    private static readonly Dictionary<string, AssetKind> Kinds = new()
    {
        ["softblock"] = AssetKind.Tile, ["hardblock"] = AssetKind.Tile, ["chest"] = AssetKind.Chest, ["premiumchest"] = AssetKind.Chest, ["lever"] = AssetKind.Lever, ["button"] = AssetKind.Button,
        ["door"] = AssetKind.Door, ["gate"] = AssetKind.Door, ["entrance"] = AssetKind.Entrance, ["knocker"] = AssetKind.Button, ["ladder"] = AssetKind.Ladder, ["lifter"] = AssetKind.Elevator,
        ["mirror"] = AssetKind.LaserMirror, ["lasersource"] = AssetKind.LaserSource, ["lasertarget"] = AssetKind.LaserTarget, ["block"] = AssetKind.Draggable, ["valve"] = AssetKind.WaterValve,
        ["lock"] = AssetKind.CombinationLock, ["pickup"] = AssetKind.Pickup, ["sign"] = AssetKind.Sign, ["water"] = AssetKind.Water,
        ["glow"] = AssetKind.BillboardLights, ["shaft"] = AssetKind.DynamicDecals, ["rope"] = AssetKind.Pathway, ["smoke"] = AssetKind.FXParticles,
    };

    private static readonly Dictionary<string, Vector3> Sizes = new()
    {
        ["softblock"] = new(1, .7f, 1), ["hardblock"] = new(1, .84f, 1), ["gate"] = new(1.3f, 1.5f, 1.3f), ["door"] = new(1, 1.2f, .5f), ["sign"] = new(.8f, 1.1f, .6f), ["ladder"] = new(.8f, 1.2f, .8f), ["entrance"] = new(1, .3f, 1),
        ["wall"] = new(1, .74f, 1), ["lowwall"] = new(1, .32f, 1), ["blocker"] = new(1, .2f, 1), ["heather"] = new(1, .25f, 1), ["grass"] = new(1, .2f, 1),
    };

    private static readonly Dictionary<string, int> Sounds = new() { ["Pull"] = Lever, ["Push"] = Lever, ["Use"] = Lever, ["Block"] = Refusal };

    /// <param name="type">the folder of the catalogue that it lies in</param>
    public static void Give(SceneObject thing, string type, string name)
    {
        // The floor names win over the folder, and the folder over the table, so "steps" in the
        // folder Wall is still Floor.
        var kind = name is "floor" or "steps" or "planks" or "grass" ? AssetKind.Floor : type == "Wall" ? AssetKind.Wall : Kinds.GetValueOrDefault(name, AssetKind.Deco);
        var size = kind == AssetKind.Floor ? new(1, .1f, 1) : Sizes.GetValueOrDefault(name, new(.9f, .7f, .9f));
        var card = thing.Add<Editor_AssetKeyword>(k =>
        {
            (k.TypeID, k.AssetBoundSize, k.AssetBoundCenter, k.KeepUserOverrides) = ((int)kind, size, new(0, size.Y / 2, 0), true);
            if (kind == AssetKind.Tile) (k.TileMaterial, k.TileBreakSoundID) = (TileMaterialEnum.StoneBlue, name == "hardblock" ? Rock : Stone);
            k.AssetType = kind switch { AssetKind.DynamicDecals => AssetTypeEnum.DynamicDecals, AssetKind.Pathway => AssetTypeEnum.Pathway, AssetKind.FXParticles => AssetTypeEnum.LoopParticle, _ => default };
            (k.TileDragSoundID, k.TileRotationSoundID) = (Drag, kind == AssetKind.Draggable ? Drag : Turn);
        });
        // Scenery carries its collider on a child with a layer of its own, other things on
        // themselves. A floor's box is .1 high around -.05, so its top lies at 0; other boxes
        // stand on 0.
        bool isScenery = kind is AssetKind.Deco or AssetKind.Wall;
        // Effects keep the keyword but get neither collider nor sounds.
        if (type == "Effect") return;
        (isScenery ? thing.Add("Scenery", static o => o.Layer = ProjectConstants.SceneryLayer) : thing).Add<Collider>(c => (c.Size, c.Center) = (size, new(0, kind == AssetKind.Floor ? -.05f : size.Y / 2, 0)));
        if (thing.Get<Clips>() == null) return;
        int opening = kind == AssetKind.Chest ? Chest : Door;
        // The copy keeps the shared Sounds unchanged while the opening sound differs by kind; a
        // knocker has no entry but Use.
        thing.Add<AnimationHandler>(h => h.Sounds = name == "knocker" ? new() { ["Use"] = Bell } : new Dictionary<string, int>(Sounds) { ["Open"] = opening, ["Close"] = opening });
    }

    public static void GiveSomebody(SceneObject thing, bool isPlayer)
    {
        thing.Add<Editor_AssetKeyword>(k => (k.TypeID, k.NpcSpeed_Walk, k.KeepUserOverrides) = ((int)(isPlayer ? AssetKind.Player : AssetKind.NPC), PeopleSpeed, true));
        if (!isPlayer) thing.Add<Collider>(c => (c.Size, c.Center) = (new(.8f, 1.3f, .8f), new(0, .65f, 0)));
    }

    /// <summary>No foot slides at that speed.</summary>
    private const float PeopleSpeed = People.PeopleMoves.StrideLength / People.PeopleMoves.Stride;
}
