namespace QV;

/// <summary>What the player, or a developer, answers in the purchase window.</summary>
public enum PurchaseChoice
{
    /// <summary>Also when the game closes the window.</summary>
    Cancel,

    Buy,

    // For developers, who see what a platform's store can do.
    BuyLate,
    Owned,
    Unavailable,
    Error,
}
