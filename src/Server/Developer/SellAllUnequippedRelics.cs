using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Sells the relics that are in no team.</summary>
public sealed class SellAllUnequippedRelics : Handler<SellAllUnequippedRelicsRequest, SellAllUnequippedRelicsResponse>
{
    public override SellAllUnequippedRelicsResponse Handle(SellAllUnequippedRelicsRequest request, Player player)
    {
        var used = player.Profile.TeamGroups!.SelectMany(static group => group.Teams).SelectMany(static team => team.RelicIds)
            .Concat(player.Profile.GuildWarDefenderTeamInfo?.RelicIds ?? []).ToHashSet();
        new GroupSellRelic().Handle(new([.. player.Relics.Keys.Where(id => !used.Contains(id))]), player);
        return new();
    }
}
