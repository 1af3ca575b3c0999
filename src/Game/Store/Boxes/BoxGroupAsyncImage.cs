using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of a group in the picture beside it. If no group is named, the element is hidden.</summary>
public sealed class BoxGroupAsyncImage : BoxGroupElement
{
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        base.Setup(assetLoader, view, source);
        TemplateUtilities.StringToBoxGroupIdPair(view.Value(BoxGroupIdPair), out _, out var group);
        if (group == "") Object.Active = false;
    }

    protected override void Show(LootBoxGroup group, LootBoxInfo box, ITemplateSource view) =>
        Object.GetOrAdd<AsyncImage>().Setup(Data.Assets.GetValueOrDefault(group.IconAssetId ?? ""));

    protected override void Clear() => Object.GetOrAdd<AsyncImage>().Setup(null);
}
