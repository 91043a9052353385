/*
 * Holds the texts, timing and extra data of a reminder, the data being split into pairs only when
 * GetData is first called.
 */
namespace Quarrymoor.Model.Definitions;

/// <summary>A reminder that the device shows while the game sleeps.</summary>
[Table("push_notification")]
public sealed class PushNotificationDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("title_loca_key")]
    public string Title { get; internal set; } = "";

    [Column("text_loca_key")]
    public string Text { get; internal set; } = "";

    [Column("profile")]
    public string Profile { get; internal set; } = "";

    [Column("data")]
    public string DataRaw { get; internal set; } = "";

    /// <summary>Minutes.</summary>
    [Column("time_from_player_last_action")]
    public int TimeFromPlayerLastAction { get; internal set; }

    /// <summary>Minutes; 0 fires once.</summary>
    [Column("repeat_interval")]
    public int RepeatInterval { get; internal set; }

    [Column("enabled")]
    public bool Enabled { get; internal set; }

    /// <summary>
    /// Null until GetData has run; from then on a change to DataRaw is no longer seen.
    /// </summary>
    private Dictionary<string, string>? _data;

    /// <summary>"key;value;key;value"; what is left over is ignored.</summary>
    public IReadOnlyDictionary<string, string> GetData()
    {
        if (_data != null)
            return _data;
        var parts = DataRaw.Split(';');
        _data = [];
        // Steps over pairs and stops when a key has no value: "a;1;b" gives only a = 1, and a text
        // without a semicolon gives no pairs. A key that comes twice keeps its last value.
        for (int i = 0; i + 1 < parts.Length; i += 2)
            _data[parts[i]] = parts[i + 1];
        return _data;
    }
}
