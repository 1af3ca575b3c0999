using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows between two levels of the subscription, counted from 1. Without a first one it never shows.</summary>
public class TemplateAssetPlayerVipRankVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public required string UnlockVipLevel { get; init; }
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string HideVipLevel { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) =>
        UnlockUtils.GetVipLevelUnlock(showVipLevel: 0, view.Number(UnlockVipLevel, int.MaxValue), view.Number(HideVipLevel, 0)) == RankUnlock.Available;
}
