namespace Quarrymoor.World.Location.Visuals;

/// <summary>The kinds of things of the catalogue, by the number that each carries.</summary>
public enum AssetKind
{
    Floor,
    Deco,
    Tile,
    Wall,
    Door,
    Lever,
    Draggable,
    LaserSource,
    LaserTarget,
    LaserMirror,
    LaserFilter,
    Button,
    Water,
    WaterValve,
    Chest,
    Entrance,
    Player = 17,
    NPC,
    Pathway,
    Lights,
    Elevator,
    Sign,
    Pickup,
    DraggablePlatform,
    ArtifactPartTile,
    FXParticles,
    FXParticles_OneShot,
    CombinationLock,
    BillboardLights,
    Ladder,
    DynamicDecals,
    EditorHelper,
}

/// <summary>What something is made of; it breaks accordingly.</summary>
public enum TileMaterialEnum
{
    None,
    Default,
    Sand,
    StoneBlue,
    StoneGreen,
    StoneRed,
    Hay,
}

/// <summary>Addresses of what every location uses.</summary>
public static class ProjectConstants
{
    /// <summary>The player's own figure, and what stands where something is missing.</summary>
    public const string Avatar = "people/Actor/surveyor",
        Placeholder = "Game/PlaceholderAssets/Placeholder";
    public const string AssetTextHandler_ResourceLoadPath = "Game/AssetTextHandler/AssetText";

    /// <summary>Of what only stands there. A finger feels it where it can mean nothing else.</summary>
    public const int SceneryLayer = 3;

    public static string PlaceholderOf(string type) => $"{Placeholder}_{type}/Placeholder_{type}";
}
