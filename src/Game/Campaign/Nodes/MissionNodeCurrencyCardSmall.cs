using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the currency that the mission costs on a small card, if it costs any.</summary>
public sealed class MissionNodeCurrencyCardSmall : MissionNodeCard
{
    [Set] public Mission.CostCurrency CostCurrency { get; set; }
    [Set] public bool Tappable { get; set; }
    [Set] public bool ClipHero { get; set; } = true;

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        var (id, amount) = mission.CostIn(CostCurrency);
        if (string.IsNullOrEmpty(id))
        {
            GiveBack();
            return;
        }
        var card = ChromeManager.Instance.Cards.MakeCard<GenericCardSmall>(track: true);
        card.Setup($"*{CardUtil.KeyForLoot(LootItemType.Currency, id, amount)}", Tappable, ClipHero, showAmount: true);
        Show(card);
    }
}
