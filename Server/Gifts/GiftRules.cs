/*
 * Checks gift codes before they are redeemed and hands out their contents afterwards, and lets
 * energy rewards be claimed only with enough fame. Give is also the way for other code to send a
 * gift.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Gifts;

/// <summary>Codes that somebody may find somewhere. Each works once for a player.</summary>
internal static class GiftRules
{
    private static readonly Dictionary<string, string> Codes = new(StringComparer.OrdinalIgnoreCase) { ["TUESDAY"] = "20 energy" };

    public static void Add(CommandRules rules)
    {
        // The code must be known before IsFirst is asked. Trimming and upper case make every
        // spelling of a code count as the same one.
        rules.Before<GiftRedeemInput>(
            static (player, input) =>
                Codes.ContainsKey(input.Code.Trim()) && player.IsFirst($"code {input.Code.Trim().ToUpperInvariant()}")
                    ? true
                    : throw new Refusal(BackendErrorCode.Unknown, "This code gives nothing.")
        );
        // Fame equal to the amount is enough; an unknown reward is refused.
        rules.Before<OutOfEnergyClaimRewardsInput>(
            static (player, input) =>
                player.Model.Definitions.GetOutOfEnergyRewardDefinition(input.OutOfEnergyRewardDefinitionId) is { } reward
                && player.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME) >= reward.FameAmount
        );
        // The lookup would throw for an unknown code, but the check above has already refused
        // those.
        rules.After<GiftRedeemInput>(static (player, input) => Give(player, Codes[input.Code.Trim()]));
    }

    /// <param name="things">as they are written in the tables</param>
    public static void Give(PlayerSession player, string things) => Give(player, Things.Read(player.Model.Definitions, things));

    /// <summary>
    /// A fresh id for each gift keeps two with the same contents apart.
    /// </summary>
    public static void Give(PlayerSession player, RewardVO things) =>
        player.Push("Gift:Create", new GiftCreateData(new(new($"{Guid.NewGuid():N}"), things)));
}
