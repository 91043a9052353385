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
    /// <summary>So many tallies are saved for: whoever gives them away is asked first, in the wagon and everywhere else.</summary>
    private const int ManyTallies = 100;

    /// <summary>Sends a command. When the rules refuse it, the player is told so.</summary>
    public static bool Do(this PresentationContext context, ICommandInputData command)
    {
        bool isDone = context.GameModelContext.Process(command, GameModelContext.CommandProcessorType.Server);
        if (isDone)
            return true;
        context.TellRefused();
        return false;
    }

    /// <summary>
    /// Lets the player buy what they can pay, wherever that is; before many tallies go, and lampstones of somebody who wants that, it asks.
    /// </summary>
    /// <param name="buy">happens at once, or after the question</param>
    /// <param name="isAsked">the player has said already that it is meant</param>
    public static void Pay(this PresentationContext context, RewardVO? price, Action buy, bool isAsked = false)
    {
        if (!context.GameModelContext.MaterialsModelReadOnly.HasEnough(price))
            context.PopupManager.Open(new MissingPrice(price!.Value));
        else if (context.SettingsManager.IsPaymentGemConfirmationEnabled && price?.HasMaterial((int)MaterialIdEnum.GEM) == true)
            context.PopupManager.Open(new Message("GUI141", "GUI140", buy, ShowCancelButton: true));
        else if (!isAsked && price is { } tallies && tallies.CostsManyTallies())
            context.PopupManager.Open(
                new Message(
                    "PAY_TALLIES",
                    "SHOP_TALLIES",
                    buy,
                    ShowCancelButton: true,
                    tallies.GetMaterialAmount((int)MaterialIdEnum.COINS)
                )
            );
        else
            buy();
    }

    public static bool CostsManyTallies(this RewardVO price) => price.GetMaterialAmount((int)MaterialIdEnum.COINS) >= ManyTallies;

    public static void TellRefused(this PresentationContext context)
    {
        FloatingNotificationTextProvider.ShowText("CAMP_REFUSED", 3);
        context.SoundManager.PlayOneShotUI("sounds-ui/negative_response.asset");
    }
}
