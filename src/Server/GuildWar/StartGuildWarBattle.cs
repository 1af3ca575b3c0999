using QV.Config;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Uses up one of the player's attacks, grants the participation reward, and returns the defender's undefeated heroes.</summary>
public sealed class StartGuildWarBattle : Handler<GuildWarBattleStartRequest, GuildWarBattleStartResponse>
{
    public override GuildWarBattleStartResponse Handle(GuildWarBattleStartRequest request, Player player)
    {
        var (game, match) = (player.Game, GuildWars.Require(player, request.MatchId));
        var attacker = match.SideOf(player.Id)!.Find(player.Id)!;
        if (attacker.RemainingAttacks < 1) throw new Refusal("the player has no attack left");
        player.Battles.Close();
        var defender = match.Lock(request.GamerId, player);
        player.Battles.Enter(request.GroupIndex, request.TeamIndex, request.ScrollIds,
            game.Config.GuildWarActivities.GetValueOrDefault(match.ActivityId ?? ""));
        attacker.RemainingAttacks--;
        match.Credit(player.Id, kills: 0, game);
        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);

        var open = player.Battles.Open();
        var rules = game.Rules.GuildWar;
        (open.GuildWarMatch, open.Defender) = (request.MatchId, request.GamerId);
        open.Waves = Defenders.WavesOf(defender.Heroes, game.Config, rules?.DefeatedHero ?? [], place => defender.HeroesKilled.ElementAtOrDefault(place));
        List<Profile.Reward> participation = [.. rules?.Participation ?? []];
        player.Grant(participation);
        player.Show(request.MatchId, match);
        return new(open.InstanceId, open.Waves, participation) { PowEvents = [.. Ledgers.Events], DefenderRelics = defender.Relics };
    }
}
