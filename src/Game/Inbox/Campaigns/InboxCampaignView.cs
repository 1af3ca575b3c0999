using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The view of an inbox campaign, with its claims as symbols.</summary>
public sealed class InboxCampaignView : TemplateAssetView<InboxCampaign>
{
    private static readonly ViewSymbols<InboxCampaign> Symbols = new()
    {
        { TemplateSymbolType.DateTime, "inbox.campaign.next.claim.time", static campaign => $"{DueTimeOf(campaign).UnixMilliseconds}" },
        { "inbox.campaign.can.claim.visible", static campaign => campaign.CanClaim(ConfigManager.Data, Player) },
        { "inbox.next.claim.count.text", static campaign =>
            Write(Math.Min(campaign.GetClaimIndex(Player) + 1, campaign.IsUnlimited ? int.MaxValue : campaign.TotalClaims)) },
        { "inbox.claim.count.text", static campaign => Write(campaign.GetClaimIndex(Player)) },
        { TemplateSymbolType.Number, "inbox.claim.count", static campaign => $"{campaign.GetClaimIndex(Player)}" },
        { "inbox.campaign.total.claims.text", static campaign => Write(campaign.TotalClaims) },
        { TemplateSymbolType.Number, "inbox.campaign.total.claims.count", static campaign => $"{campaign.TotalClaims}" },
        { "inbox.campaign.recap.visible", static campaign => campaign.IsInRecap(ConfigManager.Data, Player) },
        { TemplateSymbolType.InboxCampaign, "inbox.campaign.id", static campaign => campaign.InboxCampaignId },
    };

    private static Player Player => ProfileManager.Player;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        VipManager.PromiseVipImplicits(addImplicit);
        Symbols.Promise(addImplicit);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        VipManager.DeliverVipImplicits(replacements, Player);
        Symbols.Deliver(replacements, Model ?? new() { InboxCampaignId = "" });
    }

    /// <summary>Returns an empty text for a negative number, which means that there is no limit.</summary>
    internal static string Write(int count) => count < 0 ? "" : Util.Format("{0:N0}", count);

    private static DateTime DueTimeOf(InboxCampaign campaign) =>
        campaign.GetNextClaimTime(Player) is var due && due < DateTime.MaxValue ? due : ServerTimeManager.Instance.GetUTC();
}
