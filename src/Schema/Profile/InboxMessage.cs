namespace QV.Profile;

public partial class InboxMessage
{
    /// <summary>The reward that stands for the message in a list. Null if it has none.</summary>
    public Reward? ShowcaseReward => HighlightedReward ?? Rewards.FirstOrDefault();
}
