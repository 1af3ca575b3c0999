namespace QV;

public sealed class QuestsFeature : Feature
{
    public override void SignedIn()
    {
        QuestUtils.UpdateQuestInfos(ProfileManager.Player!.Quests);
        ProfileManager.Instance.Updated += static delta =>
        {
            if (delta.Quests is not null) QuestUtils.UpdateQuestInfos(ProfileManager.Player!.Quests);
        };
    }

    public override void Restarted() => QuestUtils.Reset();
}
