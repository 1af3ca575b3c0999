using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows all of the mission's featured rewards on small cards. A layout group beside it arranges them.</summary>
public sealed class MissionNodeRewardList : MissionNodeElement
{
    private readonly List<GenericCardSmall> _cards = [];

    [Set] public Mission.FeaturedRewardCategory Category { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        GiveBack();
        foreach (var (type, id, amount) in mission.Featured(Category))
        {
            if (type == LootItemType.Nothing) continue;
            _cards.Add(ChromeManager.Instance.Cards.CreateSmallCardFor(type, id, amount));
            _cards[^1].Object.SetParent(Object);
        }
    }

    protected override void OnDestroyed() => GiveBack();

    private void GiveBack()
    {
        foreach (var card in _cards) card.Live()?.Destroy();
        _cards.Clear();
    }
}
