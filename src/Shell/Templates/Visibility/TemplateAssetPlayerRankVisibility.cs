using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object within a range of player ranks. Never visible without a minimum.</summary>
public sealed class TemplateAssetPlayerRankVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public required string ShowRank { get; init; }
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string HideRank { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string UnlockRank { get; set; } = "";

    /// <summary>Whether to show it below the unlocking rank too.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string ShowIfLocked { get; set; } = "";

    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view)
    {
        var (show, unlock, hide) = (view.Number(ShowRank, int.MaxValue), view.Number(UnlockRank, int.MaxValue), view.Number(HideRank, 0));
        var isShown = UnlockUtils.GetRankUnlock(show, unlock, hide) switch
        {
            RankUnlock.Available => true,
            RankUnlock.Locked => view.Flag(ShowIfLocked),
            _ => false,
        };
        return isShown != Invert;
    }
}
