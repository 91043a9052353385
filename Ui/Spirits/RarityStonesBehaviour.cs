/*
 * Shows a rarity as one picture of stones in a box whose width follows their number; Build makes
 * the box, and Init can then be called again for another rarity.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Ui.Spirits;

/// <summary>The stones of a rarity behind a name: no wider than they are many.</summary>
public sealed class RarityStonesBehaviour : Component
{
    private Image _image = null!;

    internal static RarityStonesBehaviour Build(UiBuilder row)
    {
        RarityStonesBehaviour stones = null!;
        row.Box("Stones", Place.At(0, 0, 80, 22), box =>
        {
            stones = box.Object.Add<RarityStonesBehaviour>();
            stones._image = box.Part<Image>("Picture", Place.Center(80, 22), static i => i.Catches = false);
        });
        return stones;
    }

    public void Init(SpiritRarityId rarity)
    {
        _image.Picture = Host.Get<Assets>().Get<Picture>(RarityColorsConfig.StonesOf(rarity));
        ((RectTransform)Transform).Width = 6 + 18 * rarity.Id;
        // The row was laid out for the old width. With id 2 the box is now 6 + 18 * 2 = 42 wide,
        // and what follows it has to move.
        Object.Parent!.Get<LayoutGroup>()!.Ask();
    }
}
