using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the currency that the mission costs on a card, if it costs any.</summary>
public sealed class MissionNodeCurrencyCard : MissionNodeCard
{
    [Set] public Mission.CostCurrency CostCurrency { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        var (id, amount) = mission.CostIn(CostCurrency);
        if (string.IsNullOrEmpty(id)) GiveBack();
        else Show(ChromeManager.Instance.Cards.CardForCurrency(Data.Currencies[id], amount));
    }
}
