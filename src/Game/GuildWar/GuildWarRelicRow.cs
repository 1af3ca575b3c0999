using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The relics of a player's defenders. A press opens their details.</summary>
public sealed class GuildWarRelicRow : Component
{
    [Set] public required RelicCard[] Cards { get; init; }

    public void Setup(List<Relic> relics)
    {
        foreach (var (place, card) in Cards.Index())
        {
            card.Object.Active = place < relics.Count;
            if (place >= relics.Count) continue;
            card.Setup(relics[place], this, showScrim: false);
            card.Object.Need<DarkenButton>().Setup(_ => SceneManager.Instance.PushScene(new RelicDetailsSceneModel
            {
                Relics = [.. relics], RelicIndex = place, IsOwned = false, DisablePagingIndicator = false,
            }), analyticsDetails: $"defender_{relics[place].AnalyticsRelicButtonDetails}");
        }
    }
}
