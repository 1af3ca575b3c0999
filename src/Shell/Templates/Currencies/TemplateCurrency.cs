using Vantorial.Engine;

namespace QV;

/// <summary>Whose currency a template shows.</summary>
public enum TemplateCurrencyOwner
{
    Player,
    Guild,
    Everybody,
}

/// <summary>Reads balances as they are now, with what time has added or taken.</summary>
internal static class TemplateCurrency
{
    /// <summary>Null if there is no such balance, or nobody plays yet.</summary>
    public static Profile.Currency? Find(string id, TemplateCurrencyOwner owner) => ProfileManager.Player is not { } player ? null : (owner switch
    {
        TemplateCurrencyOwner.Guild => player.InGuild ? player.GuildInfo?.Currencies : null,
        TemplateCurrencyOwner.Everybody => player.GlobalCurrencies,
        _ => player.Currencies,
    })?.GetValueOrDefault(id);

    public static long AmountOf(Profile.Currency? currency) =>
        currency is null ? 0 : ChangesVisibly(currency) ? Math.Max(0, currency.GetEstimatedAmountNow(currency.Max)) : currency.Amount;

    /// <summary>Until time adds or takes one; below zero if it doesn't, or if players aren't told.</summary>
    public static long SecondsToChange(Profile.Currency? currency) => currency is null || !ChangesVisibly(currency) ? -1
        : currency.RechargeRate > 0 ? currency.GetEstimatedSecondsToNextRecharge() : currency.GetEstimatedSecondsToNextDischarge();

    private static bool ChangesVisibly(Profile.Currency currency) => currency.ConfigCurrency?.HideRechargeRate != true && (currency.RechargeRate > 0 || currency.DischargeRate > 0);
}
