using QV.Config;

namespace QV.Content;

/// <summary>The battles of guild wars. Their places on the map are described in <see cref="Places"/>.</summary>
public sealed class Wars : Chapter
{
    private const int AttacksADay = 3, Defenders = 5;

    public override void Revise()
    {
        var war = Data.GuildWarActivities[Places.BattleOfLamps];
        (war.AttacksPerMatch, war.GuardianHeroesMax) = (AttacksADay, Defenders);
        (war.EnvironmentAssetIds, war.MusicAssetId) = (["grand_theatre", "thorn_garden", "attic_of_stars"], Music.Boss);
        war.AffinityPercentageInitial = war.AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1];
        Rules.GuildWar = new([Currency(Currencies.Gold, 200), Currency(Currencies.Honor, 10)], [Currency(Currencies.Gold, 150)],
        [
            new(1, [Currency(Currencies.Gems, 60), Currency(Currencies.Gold, 12_000), Currency(Currencies.Honor, 300)]),
            new(3, [Currency(Currencies.Gems, 35), Currency(Currencies.Gold, 8000), Currency(Currencies.Honor, 200)]),
            new(int.MaxValue, [Currency(Currencies.Gems, 15), Currency(Currencies.Gold, 4000), Currency(Currencies.Honor, 100)]),
        ]);
    }
}
