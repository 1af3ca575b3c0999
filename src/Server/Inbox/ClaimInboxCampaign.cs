using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays the next step of an inbox campaign when it is due. Until then the response is empty.</summary>
public sealed class ClaimInboxCampaign : Handler<ClaimInboxCampaignRequest, ClaimInboxCampaignResponse>
{
    private const int HighlightsShown = 3;

    public override ClaimInboxCampaignResponse Handle(ClaimInboxCampaignRequest request, Player player)
    {
        var game = player.Game;
        if (!game.Config.InboxCampaigns.TryGetValue(request.InboxCampaignId, out var campaign) || !player.CampaignClaims.TryGetValue(request.InboxCampaignId, out var claim)
            || !game.Rules.CampaignSteps.TryGetValue(request.InboxCampaignId, out var steps))
            throw new Refusal("that campaign is over");

        var highlights = steps.Index().Where(step => step.Item.Highlight && step.Index >= claim.ClaimIndex).Take(HighlightsShown)
            .Select(step => new ClaimHighlight(step.Index + 1, step.Item.Rewards)).ToList();
        var isOpen = !campaign.IsFinished(player.Profile) && player.Allows(campaign.Gate2) && (claim.ClaimIndex == 0 || claim.NextClaimTime?.ToDateTime() <= game.Now);
        if (!isOpen) return new([]) { Highlights = highlights };

        // Endless campaigns repeat their steps.
        var rewards = player.Grant(steps[claim.ClaimIndex % steps.Count].Rewards);
        var next = player.CampaignClaims[campaign.InboxCampaignId] = new(campaign.InboxCampaignId, claim.ClaimIndex + 1, game.Time, claim.BeginTime);
        var isLast = campaign.IsFinished(player.Profile);
        if (!isLast) next.NextClaimIndex = next.ClaimIndex + 1;
        // After the last claim this is the end of the recap.
        next.NextClaimTime = DateTimeUTC.FromDateTime(game.Now + (isLast ? TimeSpan.FromSeconds(campaign.RecapSeconds) : TimeSpan.FromMinutes(campaign.ClaimIntervalMinutes)));
        return new(rewards) { Highlights = highlights };
    }
}
