using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the price of a product, or its state while the player has it.</summary>
public sealed class TemplateAssetStoreProductCardButtonLabel : TemplateAssetElement<StoreProduct>
{
    [Set] public required SceneObject BillingPricePanel { get; init; }
    [Set] public required SceneObject RecurringStatusPanel { get; init; }

    public override void Setup(StoreProduct? model, AssetLoader? loader, ITemplateSource view)
    {
        RecurringStatusPanel.Active = model?.IsActiveFor(ProfileManager.Player, ServerTimeManager.Instance.GetUTC()) == true;
        BillingPricePanel.Active = !RecurringStatusPanel.Active;
    }
}
