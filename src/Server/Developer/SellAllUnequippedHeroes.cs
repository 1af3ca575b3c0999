using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Sells the heroes that are in no team. The leader stays.</summary>
public sealed class SellAllUnequippedHeroes : Handler<SellAllUnequippedHeroesRequest, SellAllUnequippedHeroesResponse>
{
    public override SellAllUnequippedHeroesResponse Handle(SellAllUnequippedHeroesRequest request, Player player)
    {
        var used = player.Profile.TeamGroups!.SelectMany(static group => group.Teams).SelectMany(static team => team.HeroIds)
            .Concat(player.Profile.GuildWarDefenderTeamInfo?.HeroIds ?? []).Append(player.Profile.LeaderHeroId).ToHashSet();
        new GroupSellHero().Handle(new([.. player.Heroes.Keys.Where(id => !used.Contains(id))]), player);
        return new();
    }
}
