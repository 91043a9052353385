/*
 * Maps a location's sounds to rows whose settings sit in a JSON column, with the wrapped ids and
 * the parsed settings made at the first request and then kept, so the columns must be filled
 * before these members are read.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>
/// The stored number is cast to this enum unchecked, so the order matters: 0 is Action, 1 Ambient,
/// 2 Music.
/// </summary>
public enum SoundTypeEnum
{
    Action,
    Ambient,
    Music,
}

/// <summary>What sounds where, how loud and how often.</summary>
public sealed class SoundDefinitionPayload
{
    public SoundId DefId { get; set; } = new(0);
    public int SoundTypeRaw { get; set; }

    /// <summary>It stands at its target; else it follows the camera.</summary>
    public bool IsLocalized { get; set; }
    public float Range { get; set; }
    public LocationDecorationActionPosition? EmissionTarget { get; set; }
    public bool IsLooping { get; set; }
    public float LoopInterval { get; set; }

    /// <summary>0: for ever.</summary>
    public int LoopCount { get; set; }
    public bool PlaysOnLocationEntered { get; set; }
    public float Volume { get; set; } = 1;
    public SoundTypeEnum SoundType => (SoundTypeEnum)SoundTypeRaw;
}

[Table("location_sound", InLocation = true)]
public sealed class LocationSoundDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    [Column("payload", Holds = typeof(SoundDefinitionPayload))]
    public string? PayloadRaw { get; internal set; }

    private SoundDefinitionPayload? _payload;

    public SoundAssetId SoundId => field ??= new(IdRaw);
    public LocationId LocationId => field ??= new(LocationIdRaw);

    /// <summary>
    /// Empty or missing text gives null. Otherwise callers share one parsed object with public
    /// setters, so a change made by one is seen by the others.
    /// </summary>
    public SoundDefinitionPayload? GetPayload() =>
        string.IsNullOrEmpty(PayloadRaw) ? null : _payload ??= Json.Read<SoundDefinitionPayload>(PayloadRaw);
}
