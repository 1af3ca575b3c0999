using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A reward of a ribbon: its card, and what it is called.</summary>
public sealed class LeaderboardRewardView : PoolableObject, IStaticLocalizer
{
    private static readonly LocalizedString
        REWARD_AWAKENING_COPY_2 = LocalizedString.Create("REWARD_AWAKENING_COPY_2", "2x Copies for Awakening"),
        REWARD_AWAKENING_COPY_3 = LocalizedString.Create("REWARD_AWAKENING_COPY_3", "3x Copies for Awakening"),
        REWARD_AWAKENING_COPY_4 = LocalizedString.Create("REWARD_AWAKENING_COPY_4", "4x Copies for Awakening"),
        REWARD_AWAKENING_COPY_5 = LocalizedString.Create("REWARD_AWAKENING_COPY_5", "5x Copies for Awakening"),
        REWARD_AWAKENING_COPY_6 = LocalizedString.Create("REWARD_AWAKENING_COPY_6", "6x Copies for MAX AWAKENING!");

    private ItemCard? _card;

    [Set] public required SceneObject CardContainer { get; init; }
    [Set] public required Label CountText { get; init; }
    [Set] public required Label NameText { get; init; }

    /// <summary>Returns the caption for several copies of a hero; empty for one.</summary>
    public static string StringForAwakenCopyText(int count) => count switch
    {
        2 => $"{REWARD_AWAKENING_COPY_2}",
        3 => $"{REWARD_AWAKENING_COPY_3}",
        4 => $"{REWARD_AWAKENING_COPY_4}",
        5 => $"{REWARD_AWAKENING_COPY_5}",
        6 => $"{REWARD_AWAKENING_COPY_6}",
        _ => "",
    };

    /// <param name="reward">One that has a card.</param>
    /// <param name="copies">The number of copies of a hero.</param>
    public void Setup(ILeaderboardReward reward, int copies)
    {
        Recycle();
        var loot = Profile.Reward.FromConfig(reward.RewardType, reward.RewardId, reward.RewardAmount);
        _card = LootUtils.PresentationCardForReward(loot, track: false)!;
        _card.Object.Rect.SetParentAndFill(CardContainer);
        LootUtils.SetupDetails(_card, loot, static details => SceneManager.Instance.PushScene(details));
        var caption = StringForAwakenCopyText(copies);
        (CountText.Text, NameText.Text) = (caption, caption == "" && !RewardCard.HasOwnCard(loot.Type) ? LootUtils.NameOf(loot) : "");
    }

    /// <summary>Returns the card to its pool.</summary>
    public void Recycle()
    {
        if (_card.IsAlive())
        {
            _card.Button.Reset();
            _card.Destroy();
        }
        _card = null;
    }

    public override void ResetForPool()
    {
        Recycle();
        base.ResetForPool();
    }
}
