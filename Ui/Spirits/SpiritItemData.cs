using Quarrymoor.Model.Values;

namespace Quarrymoor.Ui.Spirits;

/// <summary>What a card of a list shows: one copy of a spirit that the player has. Two copies are two of these.</summary>
public sealed class SpiritItemData(SpiritId spiritDefinitionId, Action<SpiritItemData> onSpiritItemClick, bool isVisible)
{
    public SpiritId SpiritDefinitionId => spiritDefinitionId;
    public Action<SpiritItemData> OnSpiritItemClick => onSpiritItemClick;

    /// <summary>Of all that can be chosen now; one of them at most.</summary>
    public bool IsStrongestSpirit { get; set; }

    /// <summary>False while it is still on its way to the list.</summary>
    public bool IsVisibleSpirit { get; set; } = isVisible;
}
