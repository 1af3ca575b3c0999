/*
 * Refuses or completes a spend in a fixed order, so that a token exists only after the player has
 * paid, and the profile and the response hold the same one.
 */
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.BC;

namespace QV.Server;

/// <summary>Charges the currency that a skill spends in battle. The returned token confirms the payment.</summary>
public sealed class SpendBattleCurrency : Handler<BCSpendRequest, BCSpendResponse>
{
    private static readonly TimeSpan Life = TimeSpan.FromHours(1);

    public override BCSpendResponse Answer(BCSpendRequest ask, Player player)
    {
        // IsSet tells an omitted amount, which becomes 1, from a sent 0, which is refused.
        var amount = ask.IsSet(nameof(ask.Amount)) ? ask.Amount : 1;
        if (amount < 1) throw new Refusal(ErrorReason.RequestSpecific, $"{amount} can't be spent");
        if (!player.Pay(ask.CurrencyId, amount)) throw new Refusal(ErrorReason.RequestSpecific, $"the player has less than {amount} {ask.CurrencyId}");
        // A payment at 10:00 gives a token dated 11:00.
        var token = new BattleCurrencyToken(Guid.NewGuid().ToString("N"), ask.CurrencyId, DateTimeUTC.FromDateTime(player.Realm.Now + Life));
        (player.Profile.BattleCurrencyTokens ??= [])[ask.CurrencyId] = token;
        return new(token);
    }
}
