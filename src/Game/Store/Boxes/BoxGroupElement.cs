using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements about one group of a loot box. They are hidden without one.</summary>
public abstract class BoxGroupElement : TemplateAssetElement
{
    /// <summary>The box and the group: "moth_cabinet, main".</summary>
    [Set, TemplateSymbol(TemplateSymbolType.LootBoxGroup)] public string BoxGroupIdPair { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        TemplateUtilities.StringToBoxGroupIdPair(view.Value(BoxGroupIdPair), out var box, out var group);
        var info = ProfileManager.Player?.LootBoxes?.GetValueOrDefault(box);
        Object.Active = Data.LootBoxGroups.TryGetValue(group, out var record) && info is not null;
        if (Object.Active) Show(record!, info!, view);
    }

    protected abstract void Show(LootBoxGroup group, LootBoxInfo box, ITemplateSource view);
}
