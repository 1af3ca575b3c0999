namespace QV;

/// <summary>How far a currency of the player is on its way to the next unit. One that doesn't recharge is there or not.</summary>
public sealed class CurrencyRechargeProvider(string currencyId) : IPercentageProvider
{
    public float Percent
    {
        get
        {
            if (ProfileManager.Player?.Currencies?.GetValueOrDefault(currencyId) is not { } currency) return 0;
            if (currency.RechargeRate < 1) return currency.Amount >= 1 ? 1 : 0;
            return currency.GetPercentProgressToNextRecharge(ConfigManager.Data.Currencies![currencyId].MaxValue);
        }
    }
}
