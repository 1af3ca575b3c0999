using System.Globalization;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Compares a number with the claims made, the number on the left: "GreaterThan" shows the object until there are as many.</summary>
public sealed class InboxCampaignVisibilityClaimCount : InboxCampaignVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string TargetCount { get; set; } = "0";
    [Set(Name = "operation")] public ComparisonOperation Comparison { get; set; } = ComparisonOperation.Equal;

    protected override bool IsShown(InboxCampaign campaign, Player player, ITemplateSource view)
    {
        if (!int.TryParse(view.Value(TargetCount), CultureInfo.InvariantCulture, out var target)) World.Log.Warning($"targetCount is invalid {TargetCount}");
        return Comparison.Holds(target, campaign.GetClaimIndex(player));
    }
}
