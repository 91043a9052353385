using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Screens;

/// <summary>The camp, where things are sold: so it shows what the player has, as a place does.</summary>
public sealed class CampScreenBehaviour : BarScreenBehaviour
{
    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
                {
                    LocalizationBehaviour.Handle(p.HungSign(), "GUI307");
                    p.Hud();
                    HUDBehaviour.Build(p, ScreenType);
                }).Object));
}
