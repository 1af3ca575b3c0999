using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Stores the player's defenders. Matches that have begun keep the former ones.</summary>
public sealed class SetGuildWarTeam : Handler<GuildWarSetTeamRequest, GuildWarSetTeamResponse>
{
    public override GuildWarSetTeamResponse Answer(GuildWarSetTeamRequest ask, Player player)
    {
        player.Profile.GuildWarDefenderTeamInfo = new(Player.Slots(ask.HeroIds, DefenderTeamInfo.HeroCount, player.Heroes.ContainsKey), Player.Slots(ask.RelicIds, DefenderTeamInfo.RelicCount, player.Relics.ContainsKey));
        return new();
    }
}
