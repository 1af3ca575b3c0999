/*
 * Turns one spend request into a stored payment: the amount is checked, then paid, and only then
 * is a token made, saved in the profile and returned.
 */
using QV.Config;
using QV.Profile;
using QV.Protocol.BC;

namespace QV.Server;

/// <summary>Charges the currency that a skill spends in battle. The returned token confirms the payment.</summary>
public sealed class SpendBattleCurrency : Handler<BCSpendRequest, BCSpendResponse>
{
    private static readonly TimeSpan Life = TimeSpan.FromHours(1);

    public override BCSpendResponse Handle(BCSpendRequest request, Player player)
    {
        // An omitted amount counts as 1, but an explicit 0 is refused below.
        var amount = request.IsSet(nameof(request.Amount)) ? request.Amount : 1;
        if (amount < 1) throw new Refusal($"{amount} can't be spent");
        if (!player.TryPay(request.CurrencyId, amount)) throw new Refusal($"the player has less than {amount} {request.CurrencyId}");
        // Tokens are stored by currency, so a later payment replaces the earlier token.
        var token = new BattleCurrencyToken(Guid.NewGuid().ToString("N"), request.CurrencyId, DateTimeUTC.FromDateTime(player.Game.Now + Life));
        (player.Profile.BattleCurrencyTokens ??= [])[request.CurrencyId] = token;
        return new(token);
    }
}
