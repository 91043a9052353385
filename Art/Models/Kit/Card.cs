using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>What locations want to know about a thing: what it is, how large it is to a finger, what is heard of it.</summary>
internal sealed record Card(AssetKind Kind, Vector3? Size = null)
{
    // numbers of the sound table
    public const int Stone = 2,
        Rock = 9,
        Bell = 8;
    private const int Drag = 10,
        Turn = 11,
        Lid = 3,
        Lever = 4,
        Door = 5,
        Refusal = 7;

    /// <summary>Only stands there.</summary>
    public static readonly Card Scenery = new(AssetKind.Deco);

    private static readonly Vector3 Floor = new(1, .1f, 1),
        Common = new(.9f, .7f, .9f);

    /// <summary>What is heard when it is used, and when it breaks.</summary>
    public int Use { get; init; } = Lever;
    public int Break { get; init; } = Stone;

    /// <summary>Which of its parts takes the values that a location gives it.</summary>
    public AssetTypeEnum Values { get; init; }

    private bool IsEffect => Kind is AssetKind.BillboardLights or AssetKind.DynamicDecals or AssetKind.Pathway or AssetKind.FXParticles;
    private bool IsScenery => Kind is AssetKind.Deco or AssetKind.Wall;

    /// <summary>Its surface is touched, and nothing above it: what stands behind is seen through there.</summary>
    private bool IsFlat => Kind is AssetKind.Floor or AssetKind.Water;
    public bool IsTouched =>
        !IsScenery
        && !IsEffect
        && Kind is not (AssetKind.Floor or AssetKind.DraggablePlatform or AssetKind.Elevator or AssetKind.Entrance or AssetKind.Water);

    public void Give(SceneObject thing)
    {
        var size = Size ?? (IsFlat ? Floor : Common);
        thing.Add<Editor_AssetKeyword>(k =>
        {
            k.TypeID = (int)Kind;
            k.AssetBoundSize = size;
            k.AssetBoundCenter = new(0, size.Y / 2, 0);
            k.KeepUserOverrides = true;
            if (Kind == AssetKind.Tile)
                (k.TileMaterial, k.TileBreakSoundID) = (TileMaterialEnum.StoneBlue, Break);
            k.AssetType = Values;
            (k.TileDragSoundID, k.TileRotationSoundID) = (Drag, Kind == AssetKind.Draggable ? Drag : Turn);
        });
        if (IsEffect)
            return;
        (IsScenery ? thing.Add("Scenery", static o => o.Layer = ProjectConstants.SceneryLayer) : thing).Add<Collider>(c =>
            (c.Size, c.Center) = (size, new(0, IsFlat ? -.05f : size.Y / 2, 0))
        );
        if (thing.Get<Clips>() == null)
            return;
        int opening = Kind == AssetKind.Chest ? Lid : Door;
        thing.Add<AnimationHandler>(h =>
            h.Sounds = new Dictionary<string, int>
            {
                ["Open"] = opening,
                ["Close"] = opening,
                ["Pull"] = Use,
                ["Push"] = Use,
                ["Use"] = Use,
                ["Block"] = Refusal,
            }
        );
    }

    /// <summary>A breath of it at each step, too little to hide a foot.</summary>
    private static readonly ParticleRecipe StepDust = new()
    {
        Burst = 3,
        Loop = false,
        Duration = .05f,
        PlayAtStart = false,
        Most = 12,
        Life = (.4f, .7f),
        Speed = (.2f, .5f),
        Spread = 75,
        Drag = 3,
        Box = new(.3f, 0, .2f),
        Size = (.14f, .24f),
        SizeOverLife = new Curve((0, .6f), (1, 1.4f)),
        ColorOverLife = new Gradient((0, Tint.Of(0xFFF8F0, .7f)), (1, Tint.Of(0xD8C8C0, 0))),
    };

    public static void GiveSomebody(SceneObject thing, bool isPlayer)
    {
        thing.Add<Editor_AssetKeyword>(k =>
            (k.TypeID, k.NpcSpeed_Walk, k.KeepUserOverrides) = ((int)(isPlayer ? AssetKind.Player : AssetKind.NPC), PeopleSpeed, true)
        );
        thing.Add<NPCAnimationHandler>();
        var dust = thing
            .Add("Dust", static o => o.Transform.LocalPosition = new(0, .06f, -.2f))
            .Add<Particles>(static p => p.Recipe = StepDust);
        thing.Add<AnimationEventFXPlayer>(f => f.OnWalkEvents = [new() { ParticleList = [dust] }]);
        if (!isPlayer)
            thing.Add<Collider>(c => (c.Size, c.Center) = (new(.8f, 1.3f, .8f), new(0, .65f, 0)));
    }

    /// <summary>No foot slides at that speed.</summary>
    private const float PeopleSpeed = People.PeopleMoves.StrideLength / People.PeopleMoves.Stride;
}
