using QV.Config;

namespace QV.Profile;

public partial class QuestInfo
{
    private Data? _data;
    private Player? _profile;

    /// <summary>The quest, or null if the configuration doesn't contain it.</summary>
    public Quest? Quest { get; private set; }

    public bool Claimable { get; private set; }
    public bool AutoClaimable { get; private set; }

    /// <param name="profile">The profile that contains the quest.</param>
    public void Setup(Data data, Player? profile = null)
    {
        (_data, _profile) = (data, profile);
        Quest = data.Quests.GetValueOrDefault(QuestId);
        // The server stops counting at the quantity, so a higher progress is invalid and gives no reward.
        Claimable = Quest is not null && Progress == Quest.Quantity && Status == QuestStatus.Active;
        AutoClaimable = Claimable && Quest!.ClaimType == QuestClaimType.Auto;
    }

    /// <summary>Whether the quest is shown to the signed-in player.</summary>
    public bool Available => Allows(forUnlock: false);

    public bool AvailableUnlocked => Allows(forUnlock: true);

    public float NormalizedSimpleProgress() => Quest is { Quantity: > 0 } ? (float)Progress / Quest.Quantity : 0;

    /// <summary>Returns the progress from 0 to 1. For quests that consist of others, the average of their progress.</summary>
    public float NormalizedGranularProgress(Player player) => NormalizedGranularProgress(player, depth: 0);

    private bool Allows(bool forUnlock) =>
        Quest is not null && (_data!.Context.Player ?? _profile) is { } player && new GateContext(player, _data, forUnlock).Allows(Quest.Gate2);

    private float NormalizedGranularProgress(Player player, int depth)
    {
        const int deepest = 16;
        if (Quest is not { MultiQuest: true } || depth == deepest) return NormalizedSimpleProgress();
        var ids = Quest.PrimaryTarget!.QuestIds!;
        var sum = 0f;
        foreach (var id in ids) sum += (player.Quests?.GetValueOrDefault(id)?.NormalizedGranularProgress(player, depth + 1) ?? 0) / ids.Count;
        return sum;
    }
}
