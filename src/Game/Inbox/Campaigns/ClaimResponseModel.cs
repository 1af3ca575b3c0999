using QV.Profile;
using QV.Protocol;

namespace QV;

/// <param name="HighlightRewards">The next gifts that are greater than the others.</param>
public sealed record ClaimResponseModel(string InboxCampaignId, List<Reward> Rewards, List<ClaimHighlight> HighlightRewards);
