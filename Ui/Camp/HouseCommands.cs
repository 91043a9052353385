using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.World;
using Quarrymoor.World.Interface;

namespace Quarrymoor.Ui.Camp;

internal static class HouseCommands
{
    /// <summary>Sends a command. When the rules refuse it, the player is told so.</summary>
    public static bool Do(this PresentationContext context, ICommandInputData command)
    {
        bool isDone = context.GameModelContext.Process(command, GameModelContext.CommandProcessorType.Server);
        if (isDone)
            return true;
        context.TellRefused();
        return false;
    }

    public static void TellRefused(this PresentationContext context)
    {
        FloatingNotificationTextProvider.ShowText("CAMP_REFUSED", 3);
        context.SoundManager.PlayOneShotUI("sounds-ui/negative_response.asset");
    }
}
