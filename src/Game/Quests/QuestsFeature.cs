using Vantorial.Engine;

namespace QV;

public sealed class QuestsFeature : Feature
{
    private long _countedRevision = -1;
    private int _claimable;

    /// <summary>Counts finished quests on the Home tab, since players claim their rewards from the home page.</summary>
    public override void Register(World world) => world.Service<TabBadges>().Add(TabBar.TabBarButton.Home, (_, _) => (CountClaimable(), false));

    public override void SignedIn()
    {
        QuestUtils.UpdateQuestInfos(ProfileManager.Player!.Quests);
        ProfileManager.Instance.Updated += static delta =>
        {
            if (delta.Quests is not null) QuestUtils.UpdateQuestInfos(ProfileManager.Player!.Quests);
        };
        // A new release may lack quests whose messages are waiting.
        ConfigManager.Instance.Changed += static () => QuestUtils.UpdateQuestInfos(ProfileManager.Player!.Quests);
    }

    public override void Restarted() => QuestUtils.Reset();

    /// <summary>Called every frame, so it only counts after changes.</summary>
    private int CountClaimable()
    {
        if (_countedRevision == ProfileManager.PlayerRevision) return _claimable;
        _countedRevision = ProfileManager.PlayerRevision;
        return _claimable = QuestUtils.CountClaimable();
    }
}
