using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The rewards of a guild-war battle, and the opponent's defeated heroes.</summary>
public sealed class GuildWarResultsPopup : BattleResultsPopup
{
    private const float CardWidth = 58, CardHeight = 76;

    [Set] public required SceneObject TreasureRow { get; init; }

    /// <summary>The parent of the treasures' cards.</summary>
    [Set] public required SceneObject Treasures { get; init; }

    [Set] public required Label NoTreasuresText { get; init; }

    /// <param name="heroesKilled">One for each hero, as <paramref name="heroesKilledBeforeBattle"/>.</param>
    public void Setup(List<Reward> treasures, List<Hero> heroes, List<bool> heroesKilled, List<bool> heroesKilledBeforeBattle)
    {
        ItemCard[] cards = [.. treasures.Select(static treasure => LootUtils.SmallCardForReward(treasure, track: false)).OfType<ItemCard>()];
        NoTreasuresText.Object.Active = cards.Length == 0;
        TreasureRow.Active = cards.Length > 0;
        foreach (var card in cards)
        {
            card.Object.SetParent(Treasures);
            card.Rect.SetDimensionsWithCurrentAnchors(CardWidth, CardHeight);
        }
        ShowOpponents(heroes, heroesKilled, heroesKilledBeforeBattle);
    }
}
