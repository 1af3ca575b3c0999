using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Ends a guild-war battle that was lost or left. Defeated heroes of the defender stay defeated.</summary>
public sealed class LoseGuildWarBattle : Handler<GuildWarBattleDefeatRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Handle(GuildWarBattleDefeatRequest request, Player player)
    {
        if (player.Battles.Find(request.BattleInstanceId) is not { GuildWarMatch: { } id }) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
        player.Battles.Close();
        return player.Game.FindShared<SharedGuildWar>(id) is { } match && match.IsOpenTo(player) ? match.DetailsFor(player, id) : new();
    }
}
