using QV.Protocol;
using QV.Protocol.Battle;

namespace QV.Server;

/// <summary>Opens a battle against another player's heroes. It is free, has no rewards, and its end is not reported.</summary>
public sealed class StartPracticeBattle : Handler<PracticeBattleStartRequest, PracticeBattleStartResponse>
{
    public override PracticeBattleStartResponse Answer(PracticeBattleStartRequest ask, Player player)
    {
        if (player.Realm.Find(ask.EnemyGamerId) is not { } enemy) throw new Refusal(ErrorReason.RequestSpecific, $"there is no player {ask.EnemyGamerId}");
        if (ask.HeroIds.Count is 0 or > Profile.GuildWarTeamInfo.HeroCount) throw new Refusal(ErrorReason.RequestSpecific, $"{ask.HeroIds.Count} heroes are no team of defenders");
        if (ask.RelicIds.Count > Profile.DefenderTeamInfo.RelicCount) throw new Refusal(ErrorReason.RequestSpecific, $"defenders have no {ask.RelicIds.Count} relics");
        var heroes = ask.HeroIds.ConvertAll(enemy.NeedHero);
        player.Battles.Close();
        player.Battles.Enter(ask.MyGroupIndex, ask.MyTeamIndex, scrolls: null);
        return new(Defenders.WavesOf(heroes, player.Realm.Config, []), [.. ask.RelicIds.Select(enemy.Relics.GetValueOrDefault).OfType<Profile.Relic>()]);
    }
}
