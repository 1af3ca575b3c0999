using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a whole store in the <see cref="StoreView"/> beside it.</summary>
public class TemplateStoreFrontView : TemplateAssetElement, ITemplateAssetElementRecycler
{
    [Set, TemplateSymbol(TemplateSymbolType.StoreFront)] public string StoreId { get; set; } = "";

    protected virtual bool LoadsOnDemand => false;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var store = Object.Need<StoreView>();
        store.LoadsOnDemand = LoadsOnDemand;
        store.Setup(Data.Stores[view.Value(StoreId)], assetLoader);
    }

    public void Recycle() => Object.Need<StoreView>().Recycle();
}
