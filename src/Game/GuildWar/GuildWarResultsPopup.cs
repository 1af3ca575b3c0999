using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>What a guild-war battle has brought, and which heroes of the opponent have fallen.</summary>
public sealed class GuildWarResultsPopup : BattleResultsPopup
{
    /// <summary>Takes a card for each treasure.</summary>
    [Set] public required SceneObject Treasures { get; init; }

    [Set] public required Label NoTreasuresText { get; init; }

    /// <param name="heroesKilled">One for each hero, as <paramref name="heroesKilledBeforeBattle"/>.</param>
    public void Setup(List<Reward> treasures, List<Hero> heroes, List<bool> heroesKilled, List<bool> heroesKilledBeforeBattle)
    {
        NoTreasuresText.Object.Active = treasures.Count == 0;
        foreach (var treasure in treasures)
            ChromeManager.Instance.Cards.CreateSmallCardFor(treasure.Type, treasure.Id, treasure.Amount, track: false, tappable: true).Object.SetParent(Treasures);
        ShowOpponents(heroes, heroesKilled, heroesKilledBeforeBattle);
    }
}
