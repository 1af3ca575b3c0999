using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the store is empty or closed.</summary>
public sealed class StoreVisibility : StoreElement
{
    public enum StoreVisibilityCondition
    {
        Always,
        StoreEmpty,
        StoreClosed,
        StoreEmptyOrClosed,
    }

    [Set] public StoreVisibilityCondition ShowCondition { get; set; }
    [Set] public bool Invert { get; set; }

    public override void Setup(Store store) => Object.Active = IsShown(store) != Invert;

    protected override void OnCreated() => Object.Active = false;

    private bool IsShown(Store store) => ShowCondition switch
    {
        StoreVisibilityCondition.StoreEmpty => store.GetAvailableItems().Count == 0,
        StoreVisibilityCondition.StoreClosed => !store.StoreIsAvailable(),
        StoreVisibilityCondition.StoreEmptyOrClosed => !store.StoreIsAvailable() || store.GetAvailableItems().Count == 0,
        _ => true,
    };
}
