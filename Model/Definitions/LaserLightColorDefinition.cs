/*
 * Pairs the number of a beam colour with its name; nothing is derived from the columns.
 */
namespace Quarrymoor.Model.Definitions;

/// <summary>A colour of light beams.</summary>
[Table("laser_light_color")]
public sealed class LaserLightColorDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";
}
