using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the currency that the mission costs, in the image beside it.</summary>
public sealed class MissionCurrencyImage : MissionElement
{
    public override void Setup(Mission mission, Component source) => ShowCurrency(mission.CurrencyId);
}
