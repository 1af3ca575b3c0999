using Vantorial.Engine;

namespace QV;

public sealed class QuestsFeature : Feature
{
    /// <summary>Counts finished quests on the Home tab, since players claim their rewards from the home page.</summary>
    public override void Register(World world)
    {
        var claimable = new ProfileValue<int>(QuestUtils.CountClaimable);
        world.Service<TabBadges>().Add(TabBar.TabBarButton.Home, (_, _) => (claimable.Get(), false));
    }

    public override void SignedIn()
    {
        QuestUtils.UpdateQuestInfos(ProfileManager.Player.Quests);
        ProfileManager.Instance.Updated += static delta =>
        {
            if (delta.Quests is not null) QuestUtils.UpdateQuestInfos(ProfileManager.Player.Quests);
        };
        // A new release may lack quests whose messages are waiting.
        ConfigManager.Instance.Changed += static () => QuestUtils.UpdateQuestInfos(ProfileManager.Player.Quests);
    }

    public override void Restarted() => QuestUtils.Reset();
}
