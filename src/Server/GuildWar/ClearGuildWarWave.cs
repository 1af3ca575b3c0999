using QV.Config;
using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Marks a defender's hero as defeated, and pays its drops once. The last one ends the battle.</summary>
public sealed class ClearGuildWarWave : Handler<GuildWarBattleWaveClearRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Handle(GuildWarBattleWaveClearRequest request, Player player)
    {
        if (player.Battles.Find(request.BattleInstanceId) is not { GuildWarMatch: { } id, Defender: { } defenderId, Waves: { } waves } open)
            throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
        var match = GuildWars.Require(player, id);
        if (waves.Find(wave => wave.WaveNumber == request.WaveNumber) is not { } cleared) return match.DetailsFor(player, id);
        if ((cleared == waves[0] ? Ledgers.CheckWave(request.ProofOfWork, open, cleared, player.Game) : "earlier heroes still stand") is { } problem)
        {
            player.Game.Log($"{player.Id}: wave {request.WaveNumber} against {defenderId} is refused: {problem}");
            throw new Refusal("the ledger doesn't know of that victory");
        }
        var defender = match.Renew(defenderId, cleared.WaveNumber - 1, player);
        waves.Remove(cleared);
        open.WavesCleared++;
        defender.HeroesKilled[cleared.WaveNumber - 1] = true;
        match.SideOf(player.Id)!.Find(player.Id)!.WavesCleared++;
        match.Credit(player.Id, kills: 1, player.Game);
        player.Grant(cleared.Enemies.SelectMany(enemy => enemy.Rewards));
        player.Count(QuestType.GuildWarKill, [.. cleared.Enemies.Select(enemy => enemy.HeroAssetId)], cleared.Enemies.Count);
        if (waves.Count == 0)
        {
            player.Battles.Close();
            SayInGuildWar.PlanWordTo(match.SideOf(player.Id)!.Find(player.Id)!, match, id, GuildWarLines.Praise, player.Game);
        }
        return match.DetailsFor(player, id);
    }
}
