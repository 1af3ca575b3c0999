using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Asks whether to restock a store for its price, and shows when that happens by itself.</summary>
public sealed class RestockView : Component, IStaticLocalizer
{
    private static readonly LocalizedString Question = LocalizedString.CreateString("Fill every shelf now for {0} {1}?");

    [Set] public required GenericCardSmall PriceCard { get; init; }
    [Set] public required Label StoreName { get; init; }
    [Set] public required Label Description { get; init; }
    [Set] public required CountdownTimerDisplay Countdown { get; init; }
    [Set] public required DarkenButton ConfirmButton { get; init; }

    /// <summary>The player can also confirm if hard currency is missing, which can be bought.</summary>
    public static ModalAnswer<bool> Open(Store store) => new(confirmed => new GenericPrefabModel("RestockStoreInventoryModal")
    {
        TitleText = $"{LocalizedStoreStrings.STORE_CURRENCIES_RESTOCK}", Prefab = "store/restock", ConfigureCB = (content, _) =>
            content.Need<RestockView>().Setup(store, confirmed),
    }.OpenByButton());

    private void Setup(Store store, Action<bool> confirmed)
    {
        var (currency, price) = (ConfigManager.Data.Currencies[store.RestockCurrencyId], store.RestockCurrencyAmount);
        PriceCard.Setup(CardUtil.KeyForLoot(LootItemType.Currency, currency.CurrencyId, price), tappable: false);
        StoreName.Text = $"{store.Display}";
        Description.Text = Question.Format(price, currency.NameOf(price));
        var next = store.GetNextRestockTime();
        Countdown.Object.Active = next > ServerTimeManager.Instance.GetUTC() && next <= store.GetEndTime();
        Countdown.FormatString = $"{LocalizedStoreStrings.STORE_CURRENCIES_RESTOCKS_IN_FORMAT}";
        Countdown.SetupWithTargetDateTime(next);
        ConfirmButton.Disabled = currency.CurrencyId != ConfigManager.Data.Settings.HardCurrencyId && !PlayerUtils.Has(currency.CurrencyId, price);
        ConfirmButton.Setup(_ =>
        {
            ModalManager.Instance.PopModal();
            confirmed(true);
        });
    }
}
