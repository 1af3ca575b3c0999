using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells what an item of a store costs, and how much of that the player lacks. Stores can have a text of their own.</summary>
public sealed class NotAffordableView : Component, IStaticLocalizer
{
    private static readonly LocalizedString Missing = LocalizedString.CreateString("It costs {0:N0} {1}. You need {2:N0} more.");

    [Set] public required Label ItemName { get; init; }

    /// <summary>The player's balance.</summary>
    [Set] public required GenericCardSmall BalanceCard { get; init; }

    [Set] public required Label Description { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    public static void Open(StoreInventoryItem item) => new GenericPrefabModel("")
    {
        TitleText = LocalizedStoreStrings.STORE_CURRENCIES_NEED_MORE_FORMAT.Format($"{ConfigManager.Data.Currencies[item.CurrencyId].Display}")
            .ToCapitals(),
        Prefab = "store/notAffordable", ConfigureCB = (content, _) => content.Need<NotAffordableView>().Setup(item),
    }.OpenByButton();

    private void Setup(StoreInventoryItem item)
    {
        var (currency, cost) = (ConfigManager.Data.Currencies[item.CurrencyId], item.CurrencyCost);
        var balance = ProfileManager.Player.GetCurrency(currency.CurrencyId)?.AmountNow ?? 0;
        var (name, custom) = (currency.NameOf(cost), $"{item.Store?.UnaffordableMessage}");
        ItemName.Text = OfferLook.NameOf(item.Offer, item);
        BalanceCard.Setup(CardUtil.KeyForLoot(LootItemType.Currency, currency.CurrencyId, balance), tappable: false);
        Description.Text = custom == "" ? Missing.Format(cost, name, cost - balance)
            : WordedText.Fill(NamedFormat.Number(custom, "currencyAmount", "currencyName", "currencyNeeded"), "", cost, name, cost - balance);
        CloseButton.Setup(static _ => ModalManager.Instance.PopModal());
    }
}
