using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Spends relics to give another relic or gambit experience.</summary>
public sealed class FuseRelic : Handler<RelicFusionRequest, RelicFusionResponse>
{
    public override RelicFusionResponse Handle(RelicFusionRequest request, Player player)
    {
        var relic = player.RequireRelic(request.TargetRelicID);
        if (relic.Level >= relic.ConfigRelic.LevelMax) throw new Refusal("the relic has its highest level");
        if (request.MaterialRelicIDs.Count is < 1 or > FuseHero.MaxMaterials) throw new Refusal($"between 1 and {FuseHero.MaxMaterials} relics can be spent");
        if (request.MaterialRelicIDs.Contains(relic.RelicId) || request.MaterialRelicIDs.Distinct().Count() < request.MaterialRelicIDs.Count)
            throw new Refusal("a relic can be spent once, and not on itself");
        var materials = request.MaterialRelicIDs.ConvertAll(player.RequireRelic);
        var powerUp = PowerupStats.ForRelic(relic, materials);
        player.Charge(player.Game.Config.Settings.GoldCurrencyId, powerUp.GoldAmount);

        foreach (var material in materials) player.RemoveRelic(material.RelicId);
        (relic.Level, relic.Xp) = (powerUp.Level, powerUp.Xp);
        player.Count(QuestType.RelicPowerup, relic.ConfigRelicId);
        return new(relic);
    }
}
