using Vantorial.Engine;

namespace QV;

/// <summary>A row of cards in the summary of a pack. A card opens the page of its item.</summary>
public sealed class GachaResultsModernRewardRow : PoolableObject
{
    [Set] public required List<RewardCard> Cards { get; init; }

    /// <param name="prizes">If there are fewer than cards, the other cards are hidden.</param>
    public void Setup(IReadOnlyList<GachaPrize> prizes)
    {
        for (var i = 0; i < Cards.Count; i++)
        {
            Cards[i].Object.Active = i < prizes.Count;
            if (i >= prizes.Count) continue;
            Cards[i].Setup(prizes[i].Reward, prizes[i].IsNew);
            LootUtils.SetupDetails(Cards[i], prizes[i].Reward);
        }
    }

    public override void ResetForPool()
    {
        foreach (var card in Cards) card.ResetForPool();
        base.ResetForPool();
    }
}
