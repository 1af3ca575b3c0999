using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The view of an inbox campaign, with its claims as symbols.</summary>
public sealed class InboxCampaignView : TemplateAssetView<InboxCampaign>
{
    /// <summary>The symbols with their types and values.</summary>
    private static readonly (string Name, TemplateSymbolType Type, Func<InboxCampaign, Player, string> Value)[] Implicits =
    [
        ("inbox.campaign.next.claim.time", TemplateSymbolType.DateTime,
            static (campaign, player) => $"{DueTimeOf(campaign, player).UnixMilliseconds}"),
        ("inbox.campaign.can.claim.visible", TemplateSymbolType.Flag, static (campaign, player) => campaign.CanClaim(ConfigManager.Data, player) ? "YES" : ""),
        ("inbox.next.claim.count.text", TemplateSymbolType.String,
            static (campaign, player) => Write(Math.Min(campaign.GetClaimIndex(player) + 1, campaign.IsUnlimited ? int.MaxValue : campaign.TotalClaims))),
        ("inbox.claim.count.text", TemplateSymbolType.String, static (campaign, player) => Write(campaign.GetClaimIndex(player))),
        ("inbox.claim.count", TemplateSymbolType.Number, static (campaign, player) => $"{campaign.GetClaimIndex(player)}"),
        ("inbox.campaign.total.claims.text", TemplateSymbolType.String, static (campaign, _) => Write(campaign.TotalClaims)),
        ("inbox.campaign.total.claims.count", TemplateSymbolType.Number, static (campaign, _) => $"{campaign.TotalClaims}"),
        ("inbox.campaign.recap.visible", TemplateSymbolType.Flag, static (campaign, player) => campaign.IsInRecap(ConfigManager.Data, player) ? "YES" : ""),
        ("inbox.campaign.id", TemplateSymbolType.InboxCampaign, static (campaign, _) => campaign.InboxCampaignId),
    ];

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        VipManager.PromiseVipImplicits(addImplicit);
        foreach (var (name, type, _) in Implicits) addImplicit(type, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var player = ProfileManager.Player!;
        VipManager.DeliverVipImplicits(replacements, player);
        var campaign = Model ?? new() { InboxCampaignId = "" };
        foreach (var (name, _, value) in Implicits) replacements.Add(name, value(campaign, player));
    }

    /// <summary>Returns an empty text for a negative number, which means that there is no limit.</summary>
    internal static string Write(int count) => count < 0 ? "" : Util.Format("{0:N0}", count);

    private static DateTime DueTimeOf(InboxCampaign campaign, Player player) =>
        campaign.GetNextClaimTime(player) is var due && due < DateTime.MaxValue ? due : ServerTimeManager.Instance.GetUTC();
}
