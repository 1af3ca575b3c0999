using QV.Profile;

namespace QV.Config;

/// <summary>Something that a store sells. Client and server use the same rules for stock, price and restocks.</summary>
public interface IOffer
{
    OfferType Kind { get; }

    /// <summary>The key in the table of its kind.</summary>
    string Id { get; }

    /// <summary>The offer's own condition, in addition to that of the shelf. Null is always met.</summary>
    Gate2? Gate2 { get; }

    /// <summary>Empty if it isn't sold for a currency of the game.</summary>
    string CurrencyId { get; }

    int CurrencyCost { get; }

    /// <summary>The product of the platform's store that pays for it. Empty if it isn't sold for real money.</summary>
    string IapProductId { get; }

    /// <summary>The offer that follows when this one is sold out, or null.</summary>
    string? NextOfferId { get; }

    /// <summary>Whether it stays sold out.</summary>
    bool DoesNotRestock { get; }

    /// <summary>Returns how often the player can still buy it. <see cref="int.MaxValue"/> means unlimited.</summary>
    int GetAvailableInventory(Player player);

    /// <summary>Returns how often the player can still buy and pay for it.</summary>
    int GetAffordableInventory(Player player);
}
