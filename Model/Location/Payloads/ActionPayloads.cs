/*
 * Holds the settings of each kind of action as plain data, with a few derived views. Several
 * choices are kept as raw numbers and cast to their enumeration, with no check that the number has
 * a member. The Dwh, sound and asset payloads can carry many entries: Create stamps the current
 * data version, the Add methods write both the list and the older single fields, and the Get
 * methods let VersionedList choose between the two.
 */
using System.Numerics;
using System.Text.Json.Serialization;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Payloads;

// What the payload column of an action may hold, by the kind of the action.

public class ActionBasePayload
{
    /// <summary>A queue goes on after <see cref="DurationOverride"/> seconds, however long the action takes.</summary>
    public bool IsDurationOverride { get; set; }
    public float DurationOverride { get; set; }
}

public sealed class ActionMoveActorPayload : ActionBasePayload
{
    public bool Teleport { get; set; }
    public bool Skippable { get; set; }
    public bool IsFinalRotation { get; set; }
    public Vector3 FinalRotation { get; set; }
}

public sealed class ActionMoveDraggableByActorPayload : ActionBasePayload
{
    public bool Teleport { get; set; }
    public bool Skippable { get; set; }
}

public sealed class ActionProcessLootPayload : ActionBasePayload
{
    public LocationDecorationActionPosition? Position { get; set; }
}

public sealed class ActionHandleableByOtherActorPayload : ActionBasePayload
{
    /// <summary>Who is seen doing it.</summary>
    public ActorId? ActorId { get; set; }
}

public sealed class ActionSetHeightPayload : ActionBasePayload
{
    public enum SpeedTypeEnum
    {
        INSTANT,
        VERY_SLOW,
        SLOW,
        NORMAL,
        FAST,
    }

    /// <summary>
    /// A number without a member survives the cast in Speed and fails only in WorldSpeedValue,
    /// which throws. 3 is NORMAL and so 1 unit a second.
    /// </summary>
    public int SpeedRaw { get; set; }
    public bool IsSpeed { get; set; }
    public float Time { get; set; }

    /// <summary>
    /// Writes through to SpeedRaw, the one value that is stored, so the two cannot disagree.
    /// </summary>
    [JsonIgnore]
    public SpeedTypeEnum Speed
    {
        get => (SpeedTypeEnum)SpeedRaw;
        set => SpeedRaw = (int)value;
    }

    /// <summary>Units a second.</summary>
    [JsonIgnore]
    public float WorldSpeedValue =>
        Speed switch
        {
            SpeedTypeEnum.INSTANT => float.MaxValue,
            SpeedTypeEnum.VERY_SLOW => .25f,
            SpeedTypeEnum.SLOW => .5f,
            SpeedTypeEnum.NORMAL => 1,
            SpeedTypeEnum.FAST => 2,
            _ => throw new ArgumentOutOfRangeException(nameof(SpeedRaw)),
        };
}

public sealed class ActionTutorialSequenceTriggerPayload : ActionBasePayload
{
    public enum SequenceTriggerTypeEnum
    {
        TRIGGER,
        FINISH,
    }

    public SequenceTriggerTypeEnum SequenceTriggerType { get; set; }
    public string? Trigger { get; set; }
}

// ---- lists of ids; data of version 0 had one id instead

internal static class VersionedList
{
    public const int DATA_VERSION = 1;

    /// <summary>
    /// Version 0 turns the single id into a list of one, or an empty list if there is none. Other
    /// versions return the stored list itself, so null stays null and changes to the result reach
    /// the payload.
    /// </summary>
    public static List<T>? Read<T>(int version, List<T>? list, T? single) =>
        version != 0 ? list
        : single == null ? []
        : [single];
}

public sealed record DwhData(int Id, string? Name);

public sealed class ActionDwhTrackingPayload : ActionBasePayload
{
    public int DataVersion { get; set; }
    public List<DwhData>? DwhData { get; set; }
    public int Id { get; set; }
    public string? Name { get; set; }

    public static ActionDwhTrackingPayload Create() => new() { DataVersion = VersionedList.DATA_VERSION };

    /// <summary>
    /// The record is built from Id and Name before the version is looked at, so version 0 gives one
    /// entry even if neither was set.
    /// </summary>
    public List<DwhData>? GetDwhData() => VersionedList.Read(DataVersion, DwhData, new DwhData(Id, Name));

    /// <summary>
    /// Id and Name keep the last entry, the list keeps them all. Start from Create: after adding 7
    /// and 8, GetDwhData gives both at version 1, but only 8 at version 0.
    /// </summary>
    public void AddDwhData(int id, string name)
    {
        (Id, Name) = (id, name);
        (DwhData ??= []).Add(new(id, name));
    }
}

public enum AnalyticsTrackingEnum
{
    SendTutorialBegin,
    SendTutorialComplete,
}

public sealed record AnalyticsTrackingData(AnalyticsTrackingEnum EventName);

public sealed class ActionAnalyticsTrackingPayload : ActionBasePayload
{
    public int DataVersion { get; set; }
    public List<AnalyticsTrackingData>? AnalyticsTrackingData { get; set; }

    public static ActionAnalyticsTrackingPayload Create() => new() { DataVersion = VersionedList.DATA_VERSION };

    /// <summary>
    /// Returns the list as stored, whatever the version; it is null until an entry has been added.
    /// </summary>
    public List<AnalyticsTrackingData>? GetAnalyticsTrackingData() => AnalyticsTrackingData;

    public void AddAnalyticsTrackingData(AnalyticsTrackingEnum eventName) => (AnalyticsTrackingData ??= []).Add(new(eventName));
}

public enum ActionSoundTypeEnum
{
    /// <summary>
    /// Counting starts at 1, so a payload whose number was left at 0 is neither sound nor music.
    /// </summary>
    SoundPlay = 1,
    SoundStop,
    SoundSetVolume,
    SoundReload,
    MusicPlay,
    MusicStop,
    MusicSetVolume,
    MusicSwitch,
}

public sealed class ActionSoundPayload : ActionBasePayload
{
    public int DataVersion { get; set; }
    public List<SoundAssetId>? SoundAssetIds { get; set; }
    public SoundAssetId? SoundAssetId { get; set; }
    public int ActionSoundTypeRaw { get; set; }
    public float Volume { get; set; }
    public float Time { get; set; }

    public ActionSoundTypeEnum ActionSoundType => (ActionSoundTypeEnum)ActionSoundTypeRaw;
    /// <summary>
    /// Rests on the order of the members: 1 to 4 are sounds, 5 to 8 are music. A member put in
    /// between would move the numbers after it, which stored data relies on.
    /// </summary>
    public bool IsSound => ActionSoundType is >= ActionSoundTypeEnum.SoundPlay and <= ActionSoundTypeEnum.SoundReload;
    public bool IsMusic => ActionSoundType is >= ActionSoundTypeEnum.MusicPlay and <= ActionSoundTypeEnum.MusicSwitch;

    public static ActionSoundPayload Create() => new() { DataVersion = VersionedList.DATA_VERSION };

    public List<SoundAssetId>? GetSoundAssetIds() => VersionedList.Read(DataVersion, SoundAssetIds, SoundAssetId);

    public void AddSoundAssetId(SoundAssetId soundAssetId) => (SoundAssetIds ??= []).Add(SoundAssetId = soundAssetId);
}

public enum ActionAssetTypeEnum
{
    /// <summary>
    /// 0 has no member, so a number that was never set is not mistaken for this kind.
    /// </summary>
    EnableInteractiveVisual = 1,
    DisableInteractiveVisual,
    SwitchInteractiveVisual,
    SetAssetParts,
    SetAnimatorHelperParameters,
}

public sealed class ActionAssetPayload : ActionBasePayload
{
    public int DataVersion { get; set; }
    public List<TileId>? DecorationTileIds { get; set; }
    public TileId? DecorationTileId { get; set; }
    public int ActionAssetTypeRaw { get; set; }
    public AssetHiddenParts? AssetHiddenParts { get; set; }
    public AnimatorHelperParametersPayloadData? AnimatorHelperParameters { get; set; }

    public ActionAssetTypeEnum ActionAssetType => (ActionAssetTypeEnum)ActionAssetTypeRaw;

    public static ActionAssetPayload Create() => new() { DataVersion = VersionedList.DATA_VERSION };

    public List<TileId>? GetDecorationTileIds() => VersionedList.Read(DataVersion, DecorationTileIds, DecorationTileId);

    public void AddDecorationTileId(TileId decorationTileId) => (DecorationTileIds ??= []).Add(DecorationTileId = decorationTileId);
}
