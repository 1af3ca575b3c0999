using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements about one group of a loot box.</summary>
public abstract class BoxGroupElement : TemplateAssetElement
{
    /// <summary>The box and the group: "moth_cabinet, main".</summary>
    [Set, TemplateSymbol(TemplateSymbolType.LootBoxGroup)] public string BoxGroupIdPair { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        TemplateUtilities.StringToBoxGroupIdPair(view.Value(BoxGroupIdPair), out var box, out var group);
        if (Data.LootBoxGroups.TryGetValue(group, out var record) && GachaResultsModel.ShownLootBoxes?.GetValueOrDefault(box) is { } info)
            Show(record, info, view);
        else Clear();
    }

    protected abstract void Show(LootBoxGroup group, LootBoxInfo box, ITemplateSource view);

    /// <summary>Empties or hides the element if the group is unknown, or the player has no such box.</summary>
    protected abstract void Clear();
}
