using QV.Config;

namespace QV;

/// <summary>An item with the store that shows it.</summary>
/// <param name="StoreView">The store around it. Null for offers on other screens.</param>
public sealed record StoreFrontItem(StoreInventoryItem InventoryItem, StoreView? StoreView);
