using System.Globalization;

namespace QV;

/// <summary>The price of a product, as the platform's store reports it.</summary>
/// <param name="PriceDisplay">Formatted, with the sign of the currency.</param>
/// <param name="PriceMicros">In millionths of the currency's unit.</param>
public sealed record VendorProductPrice(string CurrencyCode, string PriceMicros, string PriceDisplay)
{
    /// <summary>0 if the store reported no number.</summary>
    public float GetPrice() => GetPriceMicros() * 1.0e-6f;

    public long GetPriceMicros() => long.TryParse(PriceMicros, NumberStyles.Integer, CultureInfo.InvariantCulture, out var micros) ? micros : 0;
}
