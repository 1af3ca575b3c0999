namespace QV;

/// <summary>The order in which modals open by themselves when several are due.</summary>
public enum ModalOrder
{
    InterruptedBattle,
    Crates,
    InboxCampaigns,
    AutoDust,
    QuestNews,
    QuestRewards,
    VipLevel,
    RankUp,
    RegionReward,
    Messages,
    Rating,
}
