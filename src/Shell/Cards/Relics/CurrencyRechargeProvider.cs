namespace QV;

/// <summary>The progress of a currency to its next unit. For currencies that don't recharge, whether the player has any.</summary>
public sealed class CurrencyRechargeProvider(string currencyId) : IPercentageProvider
{
    public float Percent
    {
        get
        {
            if (ProfileManager.Player?.GetCurrency(currencyId) is not { } currency) return 0;
            if (currency.RechargeRate < 1) return currency.Amount >= 1 ? 1 : 0;
            return currency.GetPercentProgressToNextRecharge(currency.Max);
        }
    }
}
