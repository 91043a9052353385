using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Messages;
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

    /// <summary>Lets the player buy what they can pay, wherever that is; before lampstones go of somebody who wants that, it asks.</summary>
    /// <param name="buy">happens at once, or after the question</param>
    public static void Pay(this PresentationContext context, RewardVO? price, Action buy)
    {
        if (!context.GameModelContext.MaterialsModelReadOnly.HasEnough(price))
            context.PopupManager.Open(new MissingPrice(price!.Value));
        else if (context.SettingsManager.IsPaymentGemConfirmationEnabled && price?.HasMaterial((int)MaterialIdEnum.GEM) == true)
            context.PopupManager.Open(new Message("GUI141", "GUI140", buy, ShowCancelButton: true));
        else
            buy();
    }

    public static void TellRefused(this PresentationContext context)
    {
        FloatingNotificationTextProvider.ShowText("CAMP_REFUSED", 3);
        context.SoundManager.PlayOneShotUI("sounds-ui/negative_response.asset");
    }
}
