using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows its object within a range of subscription levels, counted from 1. Never visible without a minimum.
/// </summary>
public class TemplateAssetPlayerVipRankVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public required string UnlockVipLevel { get; init; }
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string HideVipLevel { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) =>
        UnlockUtils.GetVipLevelUnlock(showVipLevel: 0, view.Number(UnlockVipLevel, int.MaxValue), view.Number(HideVipLevel, 0)) == RankUnlock.Available;
}
