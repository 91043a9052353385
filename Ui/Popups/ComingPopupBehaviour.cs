using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Popups;

/// <summary>A door that exists and isn't open yet: a sheet that names itself and says so. Each goes when its feature comes.</summary>
public abstract class ComingPopupBehaviour(string titleKey, string icon) : PlainPopup
{
    protected override void Build(UiBuilder ui) => ui.Paper(600, 360, titleKey, p =>
    {
        p.Icon(icon, Place.Top(56, 128, 128)).Alpha = .8f;
        p.Text("GUI094", Styles.Story with { Size = 32 }, Place.Top(196, 500, 44), Align.Center);
        p.Slate("GUI305", Place.Bottom(36, 240, 72), OnClosePopup);
    }, OnClosePopup);
}
