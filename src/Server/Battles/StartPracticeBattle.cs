/*
 * Builds a practice battle from the heroes and relics that the request names. All checks of the
 * request and the opponent come before the player's own state changes, and no new open battle is
 * stored, so the response has no battle id.
 */
using QV.Protocol.Battle;

namespace QV.Server;

/// <summary>Opens a battle against another player's heroes. It is free, has no rewards, and its end is not reported.</summary>
public sealed class StartPracticeBattle : Handler<PracticeBattleStartRequest, PracticeBattleStartResponse>
{
    public override PracticeBattleStartResponse Handle(PracticeBattleStartRequest request, Player player)
    {
        if (player.Game.WalkOns.FindPlayer(request.EnemyGamerId) is not { } enemy) throw new Refusal($"there is no player {request.EnemyGamerId}");
        if (request.HeroIds.Count is 0 or > Profile.GuildWarTeamInfo.HeroCount)
            throw new Refusal($"{request.HeroIds.Count} heroes are not a team of defenders");
        if (request.RelicIds.Count > Profile.DefenderTeamInfo.RelicCount) throw new Refusal($"defenders have no {request.RelicIds.Count} relics");
        // If this lookup throws, the player's open battle is still untouched.
        var heroes = request.HeroIds.ConvertAll(enemy.RequireHero);
        player.Battles.Close();
        player.Battles.Enter(request.MyGroupIndex, request.MyTeamIndex, scrolls: null, player.Game.Config.PracticeBattleSettings);
        // Three heroes become waves 1 to 3. Relics that the opponent lacks are dropped.
        return new(Defenders.WavesOf(heroes, player.Game.Config, []), [.. request.RelicIds.Select(enemy.Relics.GetValueOrDefault).OfType<Profile.Relic>()]);
    }
}
