using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays the next step of an inbox campaign when it is due. Until then the response is empty.</summary>
public sealed class ClaimInboxCampaign : Handler<ClaimInboxCampaignRequest, ClaimInboxCampaignResponse>
{
    private const int HighlightsShown = 3;

    public override ClaimInboxCampaignResponse Answer(ClaimInboxCampaignRequest ask, Player player)
    {
        var realm = player.Realm;
        if (!realm.Config.InboxCampaigns.TryGetValue(ask.InboxCampaignId, out var campaign) || !player.CampaignClaims.TryGetValue(ask.InboxCampaignId, out var claim)
            || !realm.Rules.CampaignSteps.TryGetValue(ask.InboxCampaignId, out var steps))
            throw new Refusal(ErrorReason.Unknown, "that campaign is over");

        var highlights = steps.Index().Where(step => step.Item.Highlight && step.Index >= claim.ClaimIndex).Take(HighlightsShown)
            .Select(step => new ClaimHighlight(step.Index + 1, step.Item.Rewards)).ToList();
        var isOpen = !campaign.IsFinished(player.Profile) && player.Allows(campaign.Gate2) && (claim.ClaimIndex == 0 || claim.NextClaimTime?.ToDateTime() <= realm.Now);
        if (!isOpen) return new([]) { Highlights = highlights };

        // Endless campaigns repeat their steps.
        var rewards = player.Grant(steps[claim.ClaimIndex % steps.Count].Rewards);
        var next = player.CampaignClaims[campaign.InboxCampaignId] = new(campaign.InboxCampaignId, claim.ClaimIndex + 1, realm.Time, claim.BeginTime);
        var isLast = campaign.IsFinished(player.Profile);
        if (!isLast) next.NextClaimIndex = next.ClaimIndex + 1;
        // After the last claim this is the end of the recap.
        next.NextClaimTime = DateTimeUTC.FromDateTime(realm.Now + (isLast ? TimeSpan.FromSeconds(campaign.RecapSeconds) : TimeSpan.FromMinutes(campaign.ClaimIntervalMinutes)));
        return new(rewards) { Highlights = highlights };
    }
}
