using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one of two objects: the second one for recurring products, in certain phases.</summary>
public sealed class StoreProductRecurringSwitch : TemplateAssetElement<StoreProduct>
{
    public enum Phases
    {
        All,

        /// <summary>Instalments are still to come.</summary>
        Active,

        /// <summary>The player had the product.</summary>
        Lapsed,
    }

    [Set] public required SceneObject Standard { get; init; }
    [Set] public required SceneObject Recurring { get; init; }
    [Set] public Phases RecurringPhases { get; set; }

    public override void Setup(StoreProduct? model, AssetLoader? loader, ITemplateSource view)
    {
        var isActive = model is not null && RecurringProductUtil.IsProductActive(model.StoreProductId);
        Recurring.Active = model is { Recurring: true } && RecurringPhases switch
        {
            Phases.Active => isActive,
            Phases.Lapsed => !isActive && RecurringProductUtil.IsProductInProfile(model.StoreProductId),
            _ => true,
        };
        Standard.Active = !Recurring.Active;
    }
}
