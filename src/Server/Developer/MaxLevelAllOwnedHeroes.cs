using QV.Protocol.Debug;

namespace QV.Server;

public sealed class MaxLevelAllOwnedHeroes : Handler<MaxLevelAllOwnedHeroesRequest, MaxLevelAllOwnedHeroesResponse>
{
    public override MaxLevelAllOwnedHeroesResponse Handle(MaxLevelAllOwnedHeroesRequest request, Player player)
    {
        foreach (var hero in player.Heroes.Values) (hero.Level, hero.Xp) = (hero.ConfigHero.LevelMax, hero.ConfigHero.XpRequired(hero.ConfigHero.LevelMax));
        player.Link();
        return new();
    }
}
