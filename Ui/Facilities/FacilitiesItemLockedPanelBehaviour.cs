/*
 * Shows a place that is not open yet, as a lock with the level that opens it; Build makes the
 * label, and Init must follow to fill it.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>A place for later, and the level that opens it.</summary>
public sealed class FacilitiesItemLockedPanelBehaviour : FacilitiesItemFace
{
    private Label _mainText = null!;

    public int Level { get; private set; }

    internal override void Build(UiBuilder ui) => ui.Piece("niche", Place.Fill(), niche =>
        {
            niche.Icon("icons/lock", Place.Top(108, 96, 96));
            _mainText = niche.Label("", Styles.Strong with { Size = 28, Color = Inks.Cream }, Place.Top(218, 226, 76), Align.Center);
        });

    internal override void Init(FacilitiesItemData data)
    {
        // This is the level the place waits for, not the player's own. For 8 the label shows the
        // translated word with 8 on the line below.
        Level = data.UnlocksAtLevel;
        _mainText.Text = $"{LocalizationProvider.Translate("GUI005")}\n{Level}";
    }
}
