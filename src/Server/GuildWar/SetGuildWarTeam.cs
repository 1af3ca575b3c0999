using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Stores the player's defenders. Matches that have begun keep the former ones.</summary>
public sealed class SetGuildWarTeam : Handler<GuildWarSetTeamRequest, GuildWarSetTeamResponse>
{
    public override GuildWarSetTeamResponse Handle(GuildWarSetTeamRequest request, Player player)
    {
        player.Profile.GuildWarDefenderTeamInfo = new(Player.Slots(request.HeroIds, DefenderTeamInfo.HeroCount, player.Heroes.ContainsKey),
            Player.Slots(request.RelicIds, DefenderTeamInfo.RelicCount, player.Relics.ContainsKey));
        return new();
    }
}
