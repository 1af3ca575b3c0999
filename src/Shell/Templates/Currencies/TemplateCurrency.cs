namespace QV;

/// <summary>Reads current balances, including regeneration over time.</summary>
internal static class TemplateCurrency
{
    /// <summary>Returns null if there is no such balance, or before the profile is loaded.</summary>
    public static Profile.Currency? Find(string id, CurrencyType type) => ProfileManager.Player is not { } player ? null : (type switch
    {
        CurrencyType.Guild => player.InGuild ? player.GuildInfo?.Currencies : null,
        CurrencyType.Global => player.GlobalCurrencies,
        _ => player.Currencies,
    })?.GetValueOrDefault(id);

    public static long AmountOf(Profile.Currency? currency) =>
        currency is null ? 0 : ChangesVisibly(currency) ? Math.Max(0, currency.GetEstimatedAmountNow(currency.Max)) : currency.Amount;

    /// <summary>
    /// Returns the seconds until the balance regenerates or decays, or a negative number if it doesn't or players
    /// can't see it.
    /// </summary>
    public static long SecondsToChange(Profile.Currency? currency) => currency is null || !ChangesVisibly(currency) ? -1
        : currency.RechargeRate > 0 ? currency.GetEstimatedSecondsToNextRecharge() : currency.GetEstimatedSecondsToNextDischarge();

    private static bool ChangesVisibly(Profile.Currency currency) =>
        currency.ConfigCurrency?.HideRechargeRate != true && (currency.RechargeRate > 0 || currency.DischargeRate > 0);
}
