using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A row for a product that pays in instalments: what it pays, and when. The owner claims the instalments.</summary>
public sealed class RecurringProductWidget : Component, IUpdate, IStaticLocalizer
{
    private static readonly LocalizedString RECURRING_PRODUCT_CLAIM = LocalizedString.Create("RECURRING_PRODUCT_CLAIM", "CLAIM");
    private static readonly LocalizedString RECURRING_PRODUCT_BUY = LocalizedString.Create("RECURRING_PRODUCT_BUY", "BUY");
    private static readonly LocalizedString RECURRING_PRODUCT_EXPIRED = LocalizedString.Create("RECURRING_PRODUCT_EXPIRED", "EXPIRED");

    private RecurringProduct? _product;
    private (bool IsActive, bool IsClaimable)? _shown;

    [Set] public required GenericCardSmall CurrencyCard { get; init; }
    [Set] public required Label TitleText { get; init; }
    [Set] public required Label ProgressText { get; init; }
    [Set] public required Label ButtonText { get; init; }
    [Set] public required CountdownTimerDisplay Timer { get; init; }
    [Set] public required DarkenButton ClaimButton { get; init; }

    /// <summary>Covers the whole row.</summary>
    [Set] public required DarkenButton Button { get; init; }

    public event Action<RecurringProductWidget, RecurringProduct>? OnButtonPressed;

    public void Setup(RecurringProduct recurringProduct)
    {
        (_product, _shown) = (recurringProduct, null);
        var product = ConfigManager.Data.StoreProducts[recurringProduct.StoreProductId];
        TitleText.Text = $"{product.RecurringGiftDisplay}";
        var amount = RecurringProductUtil.IsProductActive(product.StoreProductId) ? product.Amount : product.GetLifetimeAmount();
        CurrencyCard.Setup(CardUtil.KeyForLoot(product.ItemType, product.ItemId, amount), tappable: false);
        foreach (var button in new[] { ClaimButton, Button }) button.Setup(_ => OnButtonPressed?.Invoke(this, _product), null, product.StoreProductId);
        Update();
    }

    /// <summary>The state changes when an instalment becomes due, and at the end.</summary>
    public void Update()
    {
        if (_product is not { StoreProductId: var id } product) return;
        var state = (IsActive: RecurringProductUtil.IsProductActive(id), IsClaimable: RecurringProductUtil.IsProductClaimable(id));
        if (state == _shown) return;
        _shown = state;
        var isWaiting = state is { IsActive: true, IsClaimable: false };
        ButtonText.Text =
            $"{(state.IsClaimable ? RECURRING_PRODUCT_CLAIM
                : RecurringProductUtil.IsProductAvailable(id) ? RECURRING_PRODUCT_BUY
                : RECURRING_PRODUCT_EXPIRED)}";
        ButtonText.Object.Active = !isWaiting;
        Timer.Object.Active = isWaiting;
        if (isWaiting) Timer.SetupWithTargetDateTime(product.NextClaimTime.ToDateTime());
        ClaimButton.Disabled = isWaiting || (!state.IsActive && !RecurringProductUtil.IsProductAvailable(id));
        // A new release may lack the product before the list has followed it.
        if (ConfigManager.Data.StoreProducts.GetValueOrDefault(id) is { } sold) ProgressText.Text = StoreOfferView.ProgressText(sold);
    }
}
