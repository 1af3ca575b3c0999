using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the icon of a group in the picture beside it.</summary>
public sealed class BoxGroupAsyncImage : BoxGroupElement
{
    protected override void Show(LootBoxGroup group, LootBoxInfo box, ITemplateSource view) =>
        Object.GetOrAdd<AsyncImage>().Setup(Data.Assets.GetValueOrDefault(group.IconAssetId ?? ""));

    protected override void Clear() => Object.GetOrAdd<AsyncImage>().Setup(null);
}
