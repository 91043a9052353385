using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Messages;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Screens;

/// <summary>The camp, with the ways out of it, and to the letters that came there.</summary>
public sealed class CampScreenBehaviour : BarScreenBehaviour
{
    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
                {
                    LocalizationBehaviour.Handle(p.HungSign(), "GUI307");
                    // from elsewhere their number was seen at the same place
                    var letters = HUDBehaviour
                        .Build(p, ScreenType)
                        .LastLocationButton!.Tag("icons/talk", static () => Context.PopupManager.Open(new Letters()), isRight: true);
                    letters.Says("POPUP_MESSAGE_BOARD").Content!.Object.Add<WaitingLettersBehaviour>(static l => l.Corner = Vector2.UnitY);
                    letters.Object.Add<MessageBoardButtonBehaviour>();
                }).Object));
}
