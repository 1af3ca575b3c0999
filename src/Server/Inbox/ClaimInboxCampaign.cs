using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays the next step of an inbox campaign when it is due. Until then, or if the player doesn't take part, the response is empty.</summary>
public sealed class ClaimInboxCampaign : Handler<ClaimInboxCampaignRequest, ClaimInboxCampaignResponse>
{
    private const int HighlightsShown = 3;

    public override ClaimInboxCampaignResponse Handle(ClaimInboxCampaignRequest request, Player player)
    {
        var game = player.Game;
        if (!game.Config.InboxCampaigns.TryGetValue(request.InboxCampaignId, out var campaign)
            || !player.CampaignClaims.TryGetValue(request.InboxCampaignId, out var claim)
            || game.Rules.CampaignSteps.GetValueOrDefault(request.InboxCampaignId) is not { Count: > 0 } steps)
            return new([]);

        var isOpen = !campaign.IsFinished(player.Profile) && player.Allows(campaign.Gate2)
            && (claim.ClaimIndex == 0 || claim.NextClaimTime?.ToDateTime() <= game.Now);
        if (!isOpen) return new([]) { Highlights = HighlightsAfter(claim.ClaimIndex, campaign, steps) };

        var next = player.CampaignClaims[campaign.InboxCampaignId] = new(campaign.InboxCampaignId, claim.ClaimIndex + 1, game.Time, claim.BeginTime);
        var isLast = campaign.IsFinished(player.Profile);
        if (!isLast) next.NextClaimIndex = next.ClaimIndex + 1;
        // After the last claim this is the end of the recap.
        var pause = isLast ? TimeSpan.FromSeconds(campaign.RecapSeconds) : TimeSpan.FromMinutes(campaign.ClaimIntervalMinutes);
        next.NextClaimTime = DateTimeUTC.FromDateTime(game.Now + pause);
        // Endless campaigns repeat their steps. Others can begin anew with a gift, so the claim is stored before it.
        var rewards = player.Grant(steps[claim.ClaimIndex % steps.Count].Rewards);
        return new(rewards) { Highlights = HighlightsAfter(next.ClaimIndex, campaign, steps) };
    }

    /// <summary>Returns the next greater gifts.</summary>
    private static List<ClaimHighlight> HighlightsAfter(int claims, InboxCampaign campaign, List<CampaignStep> steps)
    {
        var left = campaign.IsUnlimited ? steps.Count * HighlightsShown : Math.Min(campaign.TotalClaims, steps.Count) - claims;
        var highlights = from number in Enumerable.Range(claims, Math.Max(0, left))
                         let step = steps[number % steps.Count]
                         where step.Highlight
                         select new ClaimHighlight(number + 1, step.Rewards);
        return [.. highlights.Take(HighlightsShown)];
    }
}
