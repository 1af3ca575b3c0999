namespace QV.Profile;

public partial class InboxMessage
{
    public Reward? ShowcaseReward => HighlightedReward ?? Rewards.FirstOrDefault();
}
