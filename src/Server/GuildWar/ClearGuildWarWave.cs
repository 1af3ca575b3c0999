using QV.Config;
using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Marks a defender's hero as defeated, and pays its drops once. The last one ends the battle.</summary>
public sealed class ClearGuildWarWave : Handler<GuildWarBattleWaveClearRequest, GuildWarMatchDetailsResponse>
{
    public override GuildWarMatchDetailsResponse Answer(GuildWarBattleWaveClearRequest ask, Player player)
    {
        if (player.Battles.Find(ask.BattleInstanceId) is not { GuildWarMatch: { } id, Defender: { } defenderId, Waves: { } waves } open) throw new Refusal(ErrorReason.GuildWar_BattleEnemy_Expired);
        var match = GuildWars.Need(player, id);
        if (waves.Find(wave => wave.WaveNumber == ask.WaveNumber) is not { } cleared) return match.DetailsFor(player, id);
        if ((cleared == waves[0] ? Ledgers.DoubtWave(ask.ProofOfWork, open, cleared, player.Realm) : "earlier heroes still stand") is { } doubt)
        {
            player.Realm.Log($"{player.Id}: wave {ask.WaveNumber} against {defenderId} is refused: {doubt}");
            throw new Refusal(ErrorReason.RequestSpecific, "the ledger doesn't know of that victory");
        }
        var defender = match.Renew(defenderId, player);
        waves.Remove(cleared);
        defender.HeroesKilled[cleared.WaveNumber - 1] = true;
        match.SideOf(player.Id)!.Find(player.Id)!.WavesCleared++;
        player.Grant(cleared.Enemies.SelectMany(enemy => enemy.Rewards));
        player.Count(QuestType.GuildWarKill, [.. cleared.Enemies.Select(enemy => enemy.HeroAssetId)], cleared.Enemies.Count);
        if (waves.Count == 0) player.Battles.Close();
        return match.DetailsFor(player, id);
    }
}
