using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Messages;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Screens;
using static Quarrymoor.Ui.Tutorial.TutorialHandBehavior;

namespace Quarrymoor.Ui.Screens;

/// <summary>The camp, with the ways out of it.</summary>
public sealed class CampScreenBehaviour : UIScreenBehaviour
{
    public override void OnBack()
    {
        if (!Context.TutorialManager.IsTutorialActive())
            Context.VisitLastLocation();
    }

    protected override void OnCreate() => Object.With(ui => ScreenPanels.Add(ui.Box("Panels", Place.Fill(), p =>
                {
                    LocalizationBehaviour.Handle(p.HungSign(16), "GUI307");
                    p.Ways(ways =>
                    {
                        ways.Way("POPUP_MESSAGE_BOARD", "icons/talk", static () => Context.PopupManager.Open(new Letters()))
                            .Object.Add<MessageBoardButtonBehaviour>();
                        ways.Way("GUI311", "icons/dig", Context.VisitLastLocation);
                        ways.Way("GUI306", "icons/map", Context.LoadMap, UiLockNameEnum.map_button)
                            .MarksWithHand(GameNotificationTypeEnum.MAP_NEW_LOCATION, HandDirection.Right, HandDirection.Bottom);
                    });
                }).Object));
}
