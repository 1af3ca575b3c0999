namespace QV.Profile;

public partial class InboxCampaignClaimInfo
{
    /// <summary>The claims made so far.</summary>
    public int GetClaimIndex() => Math.Max(0, ClaimIndex);

    /// <summary>The next claim, counted from 1.</summary>
    public int GetNextClaimIndex() => Math.Max(1, NextClaimIndex);
}
