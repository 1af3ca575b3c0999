using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the currency that the mission costs in the image beside it.</summary>
public sealed class DungeonQuestMissionCurrencyIcon : DungeonQuestMissionElement
{
    public override void Setup(Mission mission, Component source) =>
        Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Currencies.GetValueOrDefault(mission.CurrencyId)?.Asset);
}
