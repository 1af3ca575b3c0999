using QV.Config;
using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Uses up one of the player's attacks, grants the participation reward, and returns the defender's undefeated heroes.</summary>
public sealed class StartGuildWarBattle : Handler<GuildWarBattleStartRequest, GuildWarBattleStartResponse>
{
    public override GuildWarBattleStartResponse Answer(GuildWarBattleStartRequest ask, Player player)
    {
        var (realm, match) = (player.Realm, GuildWars.Need(player, ask.MatchId));
        var attacker = match.SideOf(player.Id)!.Find(player.Id)!;
        if (attacker.RemainingAttacks < 1) throw new Refusal(ErrorReason.RequestSpecific, "the player has no attack left");
        player.Battles.Close();
        var defender = match.Lock(ask.GamerId, player);
        player.Battles.Enter(ask.GroupIndex, ask.TeamIndex, ask.ScrollIds);
        attacker.RemainingAttacks--;
        player.CountTeam(QuestType.HeroUseTeam, QuestType.SkinUseTeam);

        var open = player.Battles.Open();
        var rules = realm.Rules.GuildWar;
        (open.GuildWarMatch, open.Defender) = (ask.MatchId, ask.GamerId);
        open.Waves = Defenders.WavesOf(defender.Heroes, realm.Config, rules?.DefeatedHero ?? [], place => defender.HeroesKilled.ElementAtOrDefault(place));
        List<Profile.Reward> participation = [.. rules?.Participation ?? []];
        player.Grant(participation);
        player.Show(ask.MatchId, match);
        return new(open.InstanceId, open.Waves, participation) { PowEvents = [.. Ledgers.Events], DefenderRelics = defender.Relics };
    }
}
