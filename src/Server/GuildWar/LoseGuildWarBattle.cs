using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Ends a guild-war battle that was lost or left. Defeated heroes of the defender stay defeated.</summary>
public sealed class LoseGuildWarBattle : Handler<GuildWarBattleDefeatRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Answer(GuildWarBattleDefeatRequest ask, Player player)
    {
        if (player.Battles.Find(ask.BattleInstanceId) is not { GuildWarMatch: { } id }) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
        player.Battles.Close();
        return player.Realm.FindShared<SharedGuildWar>(id) is { } match ? match.DetailsFor(player, id) : new();
    }
}
