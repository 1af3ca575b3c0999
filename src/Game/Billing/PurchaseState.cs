namespace QV;

public enum PurchaseState
{
    Offered,

    /// <summary>The order is being made. The window can't be closed.</summary>
    Pending,

    Failed,

    /// <summary>Lists purchases that were paid earlier.</summary>
    Restored,
}
