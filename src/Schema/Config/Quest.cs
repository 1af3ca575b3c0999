namespace QV.Config;

public partial class Quest : IConfigSetup
{
    /// <summary>The view that announces the quest, or null.</summary>
    public Asset? StartMessageAsset { get; private set; }

    /// <summary>The view that tells of its completion, or null.</summary>
    public Asset? EndMessageAsset { get; private set; }

    /// <summary>The effect behind its rewards, or null.</summary>
    public Asset? ClaimFxAsset { get; private set; }

    /// <summary>Whether the quest consists of other quests.</summary>
    public bool MultiQuest { get; private set; }

    public void Setup(Data data)
    {
        (StartMessageAsset, EndMessageAsset, ClaimFxAsset) = (Find(StartMessageAssetId), Find(EndMessageAssetId), Find(ClaimFxAssetId));
        MultiQuest = PrimaryTarget?.QuestIds is { Count: > 0 };

        Asset? Find(string? id) => string.IsNullOrEmpty(id) ? null : data.Assets[id];
    }
}
