namespace QV.Profile;

public partial class InboxCampaignClaimInfo
{
    /// <summary>Returns the number of claims so far.</summary>
    public int GetClaimIndex() => Math.Max(0, ClaimIndex);

    /// <summary>Returns the number of the next claim, from 1.</summary>
    public int GetNextClaimIndex() => Math.Max(1, NextClaimIndex);
}
