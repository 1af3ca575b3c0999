using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class RelicCard : ItemCard
{
    public Profile.Relic? LastConfiguredRelic { get; private set; }

    public void Setup(Profile.Relic relic, Component source, bool showScrim)
    {
        LastConfiguredRelic = relic;
        Show(ConfigManager.Data.Relics.GetValueOrDefault(relic.ConfigRelicId)?.IconAssetId, "", showScrim);
    }
}
