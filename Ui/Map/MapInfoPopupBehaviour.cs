/*
 * Fills a paper sheet with one row for each kind of sign, icon on the left and text beside it, and
 * closes through OnClosePopup from the slate as well as from the sheet itself.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Map;

/// <summary>How to read the map.</summary>
public sealed class MapInfoPopupBehaviour : PlainPopup
{
    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            680,
            470,
            "POPUP_MAP_INFO",
            paper =>
            {
                (string Icon, string Text)[] signs =
                [
                    ("icons/star", "MAP_INFO_STARS"),
                    ("icons/chest", "MAP_INFO_CHESTS"),
                    ("icons/word", "MAP_INFO_ACTS"),
                ];
                // Rows lie 96 apart, so the icons start at 62, 158 and 254; each text starts 6
                // higher because it is taller than its icon.
                for (int i = 0; i < signs.Length; i++)
                {
                    paper.Icon(signs[i].Icon, Place.At(52, 62 + i * 96, 64, 64));
                    paper
                        .Text(signs[i].Text, Styles.Body, Place.At(138, 56 + i * 96, 490, 78), Align.Left)
                        .Tall(Place.At(138, 56 + i * 96, 470, 78));
                }
                paper.Slate("GUI305", Place.Bottom(34, 240, 72), OnClosePopup);
            },
            OnClosePopup
        );
}
