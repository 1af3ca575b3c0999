using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>The view of a claimed gift, with the number of the claim and the next greater gifts as symbols.</summary>
public sealed class ClaimResponseView : TemplateAssetView<ClaimResponseModel>
{
    private const string ClaimCountText = "inbox.claim.count.text", ClaimCount = "inbox.claim.count";

    private static readonly string[] HighlightSymbols = ["inbox.highlight.1", "inbox.highlight.2", "inbox.highlight.3"];

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        VipManager.PromiseVipImplicits(addImplicit);
        addImplicit(TemplateSymbolType.String, ClaimCountText);
        addImplicit(TemplateSymbolType.Number, ClaimCount);
        foreach (var symbol in HighlightSymbols)
        {
            addImplicit(TemplateSymbolType.String, $"{symbol}.count.text");
            addImplicit(TemplateSymbolType.Number, $"{symbol}.count");
            addImplicit(TemplateSymbolType.String, $"{symbol}.counttill.text");
            addImplicit(TemplateSymbolType.Number, $"{symbol}.counttill");
            addImplicit(TemplateSymbolType.Flag, $"{symbol}.visible");
        }
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var player = ProfileManager.Player;
        VipManager.DeliverVipImplicits(replacements, player);
        var claim = Model is null ? null : player.InboxCampaignClaims?.GetValueOrDefault(Model.InboxCampaignId);
        var claims = claim?.GetClaimIndex() ?? -1;
        replacements.Add(ClaimCountText, InboxCampaignView.Write(claims));
        replacements.Add(ClaimCount, claims < 0 ? "" : $"{claims}");
        foreach (var (index, symbol) in HighlightSymbols.Index())
            Deliver(replacements, symbol, claim is null ? null : Model!.HighlightRewards.ElementAtOrDefault(index), claims);
    }

    private static void Deliver(TemplateSymbols replacements, string symbol, ClaimHighlight? highlight, int claims)
    {
        var left = highlight is null ? 0 : Math.Max(0, highlight.ClaimCount - Math.Max(1, claims));
        replacements.Add($"{symbol}.count.text", highlight is null ? "" : InboxCampaignView.Write(highlight.ClaimCount));
        replacements.Add($"{symbol}.count", $"{highlight?.ClaimCount ?? 0}");
        replacements.Add($"{symbol}.counttill.text", highlight is null ? "" : InboxCampaignView.Write(left));
        replacements.Add($"{symbol}.counttill", $"{left}");
        replacements.Add($"{symbol}.visible", highlight is null ? "" : "YES");
    }
}
