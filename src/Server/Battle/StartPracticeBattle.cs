using QV.Protocol;
using QV.Protocol.Battle;

namespace QV.Server;

/// <summary>Opens a battle against another player's heroes. It is free, has no rewards, and its end is not reported.</summary>
public sealed class StartPracticeBattle : Handler<PracticeBattleStartRequest, PracticeBattleStartResponse>
{
    public override PracticeBattleStartResponse Handle(PracticeBattleStartRequest request, Player player)
    {
        var enemy = player.Game.WalkOns.FindPlayer(request.EnemyGamerId);
        if (request.HeroIds.Count is 0 or > Profile.GuildWarTeamInfo.HeroCount)
            throw new Refusal($"{request.HeroIds.Count} heroes are not a team of defenders");
        if (request.RelicIds.Count > Profile.DefenderTeamInfo.RelicCount) throw new Refusal($"defenders have no {request.RelicIds.Count} relics");
        // The opponent may have changed the team since the player saw it. The client shows this text.
        if (enemy is null || !request.HeroIds.TrueForAll(enemy.OwnsHero))
            throw Refusal.ForPlayer(player, ServerTexts.TeamGone, ErrorReason.Pvp_BattleExpired);
        var heroes = request.HeroIds.ConvertAll(enemy.RequireHero);
        player.Battles.Close();
        player.Battles.Enter(request.MyGroupIndex, request.MyTeamIndex, scrolls: null, player.Game.Config.PracticeBattleSettings);
        return new(Defenders.WavesOf(heroes, player.Game.Config, []), [.. request.RelicIds.Select(enemy.Relics.GetValueOrDefault).OfType<Profile.Relic>()]);
    }
}
