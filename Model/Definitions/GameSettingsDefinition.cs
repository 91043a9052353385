/*
 * Keeps loose settings as rows of module, name and value, and lists the pairs of module and name
 * that point at them. The value stays text in the row and is turned into a number at each read, so
 * whole numbers, fractions and texts can share one table. A pair from the constants belongs to the
 * row whose module and name both match it.
 */
using System.Globalization;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.Model.Definitions;

/// <summary>A number of the game that belongs to no table of its own.</summary>
[Table("game_settings")]
public sealed class GameSettingsDefinition : SQLiteTable
{
    /// <summary>
    /// Only module and name together mark a row: "location" alone fits four of the settings below.
    /// </summary>
    [Column("module", Key = true)]
    public string Module { get; internal set; } = "";

    [Column("name", Key = true)]
    public string Name { get; internal set; } = "";

    [Column("value")]
    public string Value { get; internal set; } = "";

    /// <summary>0 when it is no whole number.</summary>
    public int ValueAsInt => FormatExtensions.TryParseInt(Value, out int value) ? value : 0;
    /// <summary>
    /// The invariant culture makes "0.5" a half on a device that writes decimals with a comma, too.
    /// Text that is no number gives 0, just like a stored 0.
    /// </summary>
    public float ValueAsFloat => float.TryParse(Value, CultureInfo.InvariantCulture, out float value) ? value : 0;
}

/// <summary>The settings that the game reads. Altitudes are hundredths of a cell, times are seconds.</summary>
public static class GameSettingsDefinitionConstants
{
    /// <summary>The module of the pages that the game leads to.</summary>
    public const string Page = "page";

    public static readonly (string Module, string Name) ActorAltitudeThreshold = ("location", "actor_altitude_threshold"),
        DraggableAltitudeThreshold = ("location", "draggable_altitude_threshold"),
        InteractionAltitudeThreshold = ("location", "interaction_altitude_threshold"),
        LaserAltitudeThreshold = ("location", "laser_altitude_threshold"),
        DefaultEnergyRegeneration = ("energy_tank", "default_energy_regeneration"),
        DefaultEnergyCapacity = ("energy_tank", "default_energy_capacity"),
        OutOfEnergyVideoDailyRewardsMaxCount = ("out_of_energy", "daily_max_count"),
        OutOfEnergyVideoCooldown = ("out_of_energy", "cooldown_timer"),
        RestartAfterAppInBackgroundTime = ("global", "restart_after_app_in_background_time"),
        FacilitySellCoinAmount = ("facility", "sell_coin_amount"),
        PetAppearsAtLevel = ("pet", "appears_at_level"),
        SurveyUrl = ("global", "survey_url");

    /// <summary>
    /// Must stay below the pairs: static fields are set in the order of the text and the array
    /// copies the tuples, so above them it would hold pairs of null. A new setting has to be added
    /// here as well.
    /// </summary>
    public static readonly (string Module, string Name)[] All =
    [
        ActorAltitudeThreshold,
        DraggableAltitudeThreshold,
        InteractionAltitudeThreshold,
        LaserAltitudeThreshold,
        DefaultEnergyRegeneration,
        DefaultEnergyCapacity,
        OutOfEnergyVideoDailyRewardsMaxCount,
        OutOfEnergyVideoCooldown,
        RestartAfterAppInBackgroundTime,
        FacilitySellCoinAmount,
        PetAppearsAtLevel,
        SurveyUrl,
    ];
}
