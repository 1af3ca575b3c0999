namespace QV.Config;

public partial class Quest : IConfigSetup
{
    /// <summary>It is done when others are.</summary>
    public bool MultiQuest { get; private set; }

    public void Setup(Data data) => MultiQuest = PrimaryTarget?.QuestIds is { Count: > 0 };
}
