using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The view of a product that the platform's store or the game sells. Shows the price when the store has reported it.</summary>
public sealed class StoreProductInstanceView : TemplateAssetView<StoreProduct>, IStaticLocalizer
{
    private static readonly LocalizedString STORE_PRODUCT_INSTANCE_YES = LocalizedString.Create("STORE_PRODUCT_INSTANCE_YES", "YES");

    private static readonly ViewSymbols<StoreProduct> Symbols = new()
    {
        { "sp.title", static product => $"{product.Title}" },
        { "sp.display", static product => $"{product.Display}" },
        { "sp.details", static product => $"{product.Details}" },
        { TemplateSymbolType.AsyncCurrencyIconLarge, "sp.itemId", static product => product.ItemId },
        { "sp.amount", static product => product.GetLifetimeAmount().ToString(CultureInfo.InvariantCulture) },
        { "sp.vendorPrice", PriceOf },
        { TemplateSymbolType.Flag, "sp.recurring", static product => FlagOf(product.Recurring) },
        { TemplateSymbolType.Flag, "sp.recurringActive", static product => FlagOf(RecurringProductUtil.IsProductActive(product.StoreProductId)) },
        { TemplateSymbolType.AsyncCurrencyIconSmall, "sp.billingCurrencyId", static product => product.BillingCurrencyId },
        { "sp.billingCurrencyPrice", static product => product.BillingPrice.ToString(CultureInfo.InvariantCulture) },
        { TemplateSymbolType.Flag, "sp.isBillingTypeCurrency", static product => FlagOf(product.BillingType == StoreProductBillingType.Currency) },
    };

    private string _price = "";

    /// <summary>Also shows the price of the platform's store.</summary>
    [Set] public Label? PriceText { get; init; }

    public override void Setup(StoreProduct? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.ItemId ?? "";
        _price = model is null ? "" : PriceOf(model);
        if (PriceText.IsAlive()) PriceText.Text = _price;
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        if (Model is { } product) Symbols.Deliver(replacements, product);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StoreManager.Instance.PricesChanged += ShowPrice;
        ShowPrice();
    }

    protected override void OnDisabled()
    {
        StoreManager.Instance.PricesChanged -= ShowPrice;
        base.OnDisabled();
    }

    /// <summary>Sets the view up again only if the text has changed, so that it keeps touches and its scroll position.</summary>
    private void ShowPrice()
    {
        if (Model is not null && PriceOf(Model) != _price) Setup(Model, Loader, Templates);
    }

    /// <returns>Empty for products that cost a currency.</returns>
    private static string PriceOf(StoreProduct product) =>
        product.IsIAP && ConfigManager.Data.IapProducts.GetValueOrDefault(product.IapProductId) is { } sold
            ? StoreManager.Instance.PriceDisplayForVendorProductId(sold.VendorProductId) : "";

    private static string FlagOf(bool isSet) => isSet ? $"{STORE_PRODUCT_INSTANCE_YES}" : "";
}
