/*
 * Joins a player to an account elsewhere and settles what happens when that account already has a
 * player. Restore links the account, hands over the other player's token, or describes both
 * players for a choice. After a conflict Decide takes the two tokens and either lets the caller go
 * on as the other player or moves the accounts to the current one. Players are identified by
 * remember-me tokens throughout, which Accounts checks and issues.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Players;
using Quarrymoor.Server.Storage;

namespace Quarrymoor.Server.Accounts;

/// <summary>
/// A player signs in with an account elsewhere. If it is new, it is linked to this player. If it belongs to another one, somebody who
/// has just begun becomes that player; anybody else is asked which of the two to keep.
/// </summary>
internal sealed class Restoring(Store store, Accounts accounts, PlayerSessions sessions, bool isShared)
{
    public RestoreResponseData Restore(RestoreRequestData request)
    {
        if (request.RestoreWith is not { Identity.Length: > 0 and <= Accounts.LongestIdentity })
            throw new Refusal(BackendErrorCode.Unreadable, "No account was named.");
        if (isShared)
            throw Accounts.NotProven(); // until a service can be asked whose account it is
        // An unknown token throws here, before anything is written. The login type is part of the
        // key, so the same identity under two login types makes two accounts.
        string current = accounts.Remembered(request.CurrentRememberMeToken),
            identity = $"{request.RestoreWith.LoginType}:{request.RestoreWith.Identity}";
        string? owner = store.Text("SELECT player FROM account WHERE identity = $0", identity);
        if (owner == null || owner == current)
        {
            store.Run("INSERT OR REPLACE INTO account VALUES ($0, $1, $2)", identity, LoginTypeEnum.PlatformAccount, current);
            return new(RestoreResult.Ok, request.CurrentRememberMeToken, null, null, accounts.LoginTypes(current));
        }
        // The identity stands in the place of the device, so a repeated attempt replaces only the
        // token given for this account, and the owner's tokens for other devices stay valid.
        string token = accounts.GiveRememberMe(owner, identity);
        return IsNew(current)
            ? new(RestoreResult.AutoRestored, token, null, null, accounts.LoginTypes(owner))
            : new(
                RestoreResult.Conflict,
                null,
                Describe(current, request.CurrentRememberMeToken),
                Describe(owner, token),
                accounts.LoginTypes(current)
            );
    }

    /// <summary>
    /// Both tokens must still be known, whichever choice is made.
    /// </summary>
    public RestoreActionResponseData Decide(RestoreActionRequestData request)
    {
        string current = accounts.Remembered(request.CurrentRememberMeToken),
            other = accounts.Remembered(request.RestoredRememberMeToken);
        // Nothing is written: the caller becomes the other player simply by going on with that
        // token.
        if (request.Action == RestoreAction.Restore)
            return new(request.RestoredRememberMeToken, accounts.LoginTypes(other));
        if (request.Action != RestoreAction.Replace)
            throw new Refusal(BackendErrorCode.Unknown, "There is no such choice.");
        // Moves every account of the other player, not only the one that led to the conflict. The
        // other player's game itself is not touched here.
        store.Run("UPDATE account SET player = $0 WHERE player = $1", current, other);
        return new(request.CurrentRememberMeToken, accounts.LoginTypes(current));
    }

    /// <summary>
    /// Level 1 without a finished quest counts as new; level 1 with one finished quest already
    /// leads to the question. The pattern always matches and only names the model.
    /// </summary>
    private bool IsNew(string player) =>
        sessions.Get(player).Model is var model
        && model.PlayerModelReadOnly.Level <= 1
        && model.QuestsModelReadOnly.GetFinishedQuestIds().Count == 0;

    private RestorePlayerData Describe(string player, string token)
    {
        var model = sessions.Get(player).Model;
        return new(
            player,
            token,
            new(
                model.PlayerModelReadOnly.Level,
                model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM),
                model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME)
            )
        );
    }
}
