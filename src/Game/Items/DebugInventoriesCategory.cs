using System.Globalization;
using QV.Protocol.Debug;

namespace QV;

/// <summary>Sets the player's currencies to the amounts of prepared inventories.</summary>
public sealed class DebugInventoriesCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Inventories;

    protected override void SetupLayout()
    {
        AddCategoryButton("Inventories");
        foreach (var inventory in (ConfigManager.Data.DebugInventories ?? []).Values.OrderBy(static inventory => inventory.DisplayOrder))
            AddButton(inventory.Display, () =>
            {
                foreach (var entry in inventory.CurrencyStrings) SetAmount(entry);
            });
    }

    /// <param name="entry">A currency and an amount, such as "gold=500".</param>
    private void SetAmount(string entry)
    {
        if (entry.Split('=') is not [var id, var text, ..] || !long.TryParse(text, CultureInfo.InvariantCulture, out var target))
        {
            Screen.World.Log.Error($"\"{entry}\" is not an amount of a currency, such as \"gold=500\"");
            return;
        }
        var missing = target - (ProfileManager.Player.GetCurrency(id.Trim())?.Amount ?? 0);
        if (missing != 0) Send(new GiveCurrencyRequest(id.Trim(), (int)Math.Clamp(missing, int.MinValue, int.MaxValue)));
    }
}
