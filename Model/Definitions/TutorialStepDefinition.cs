/*
 * Maps one tutorial step row to typed ids, and names two step ids that code can use without
 * loading a row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A milestone of a tutorial.</summary>
[Table("tutorial_step")]
public sealed class TutorialStepDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("tutorial_id")]
    public int TutorialIdRaw { get; internal set; }

    [Column("type")]
    public string type { get; internal set; } = "";

    public TutorialStepId Id => field ??= new(IdRaw);
    public TutorialId TutorialId => field ??= new(TutorialIdRaw);
    /// <summary>
    /// These numbers stand for values of the id column and must change together with the data.
    /// </summary>
    public static readonly TutorialStepId PurchaseSpirit = new(1),
        PlaceSpiritToEnergyTank = new(2);
}
