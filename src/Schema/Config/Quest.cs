namespace QV.Config;

public partial class Quest : IConfigSetup
{
    /// <summary>Whether the quest consists of other quests.</summary>
    public bool MultiQuest { get; private set; }

    public void Setup(Data data) => MultiQuest = PrimaryTarget?.QuestIds is { Count: > 0 };
}
