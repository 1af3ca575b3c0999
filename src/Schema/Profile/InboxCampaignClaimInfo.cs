namespace QV.Profile;

public partial class InboxCampaignClaimInfo
{
    /// <summary>Returns the number of claims so far.</summary>
    public int GetClaimIndex() => Math.Max(0, ClaimIndex);
}
