namespace Quarrymoor.Model.Values;

/// <summary>Settings of a location for camera, music and the fog over what is not yet seen.</summary>
public sealed class LevelPayload
{
    /// <summary>0 marks the older layout, in which only actors take their stored rotation.</summary>
    public int DataVersion { get; set; }
    public LevelCameraPayload Camera { get; set; } = new();
    public LevelMusicPayload Music { get; set; } = new();
    public VisionAreaPayload? VisionArea { get; set; }

    /// <summary>New names of tiles, scripts and what people are about, by the names under which older saves know them.</summary>
    public Dictionary<string, string>? Renamed { get; set; }

    /// <summary>How the location is played to its end, for the check of the content and for tours.</summary>
    public List<SolutionTap>? Solution { get; set; }

    public bool TryGetCameraTileHeight(int x, int z, out float height)
    {
        foreach (var tile in Camera.TileHeights)
        {
            if (tile.X != x || tile.Z != z)
                continue;
            height = tile.Y;
            return true;
        }
        height = 0;
        return false;
    }
}

public sealed class LevelCameraPayload
{
    public bool IsHeight { get; set; }
    public float Height { get; set; }
    public bool IsZoom { get; set; }

    /// <summary>A part of the way from the nearest to the farthest distance.</summary>
    public float Zoom { get; set; }
    public List<LevelTileCameraHeight> TileHeights { get; set; } = [];
}

public sealed class LevelMusicPayload
{
    public TileId? MusicTileId { get; set; }
    public SoundAssetId? DefaultMusicAssetId { get; set; }
}

public sealed class VisionAreaPayload
{
    public bool IsTintInverted { get; set; }
    public bool IsFadeInverted { get; set; }
}

/// <summary>One step of a solution: a tap on a thing or a person.</summary>
/// <param name="Name">a tile or an actor</param>
/// <param name="From">the ground to stand on, where it matters</param>
/// <param name="To">the ground to which a thing is pushed or pulled; without it the thing is used, or turned once</param>
/// <param name="Dial">the number of a combination lock</param>
public sealed record SolutionTap(string Name, TileId? From = null, TileId? To = null, int? Dial = null);

public readonly record struct LevelTileCameraHeight(int X, int Z, float Y);
