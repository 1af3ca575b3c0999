using QV.Config;
using QV.Protocol;
using QV.Protocol.RB;

namespace QV.Server;

/// <summary>
/// Applies a turn's damage to a raid boss, and returns the attacks of others since then. Damage that is not in the ledger
/// is not counted.
/// </summary>
public sealed class AttackRaidBoss : Handler<RBBattleAttackRequest, RBBattleAttackResponse>
{
    /// <summary>A day, so that players can pause overnight.</summary>
    private const int LongestBattleSeconds = 24 * 60 * 60;

    public override RBBattleAttackResponse Handle(RBBattleAttackRequest request, Player player)
    {
        var game = player.Game;
        var open = RequireBattle(request.BattleInstanceId, player);
        var shared = RaidBosses.RequirePresent(player, open.RaidBoss!);
        if (!shared.IsDefeated && game.UnixSeconds - open.StartedAt > LongestBattleSeconds) throw new Refusal(ErrorReason.RaidBoss_BattleIsOver);
        var damage = FindProvenDamage(request, open, shared, player);
        ScoreOnLeaderboards(player, open, shared, damage);
        // Another player may have defeated the boss since this player's last attack.
        var wasDefeated = shared.IsDefeated;
        if (wasDefeated) damage = 0;
        var previousGamerId = shared.Attacks.LastOrDefault()?.GamerId;
        shared.Strike(player.Card, damage, request.AttackType is { } type && game.Config.GemTypes.ContainsKey(type) ? type
            : RaidBosses.TypeFor(player.Card, game.Config), game.UnixSeconds);
        if (shared.IsDefeated && !wasDefeated) player.CountTeam(QuestType.HeroUseTeamKillBoss, QuestType.SkinUseTeamKillBoss);

        var response = new RBBattleAttackResponse(shared.CopyTo(player)) { Participants = shared.Participants };
        if (player.Profile.MultiBosses?.Find(group => group.RaidBosses.Contains(shared.Boss.Id)) is { } series
            && player.Profile.MultiBossBlockedItems?.GetValueOrDefault(series.Id) is { } used)
            (response.MultibossBossId, response.MultibossUsedHeroes, response.MultibossUsedRelics) = (series.Id, [.. used.HeroIds], [.. used.RelicIds]);
        if (previousGamerId is null || shared.FindParticipant(previousGamerId) is not { } previous) return response;
        response.PreviousAttackGamer = previous.Gamer;
        // Latest first, since clients use the first entry of each player.
        response.OtherAttacks = [.. shared.Attacks.Where(attack => attack.GamerId != player.Id).Reverse()];
        return response;
    }

    /// <exception cref="Refusal">The player has no such battle against a raid boss.</exception>
    private static OpenBattle RequireBattle(string instanceId, Player player) =>
        player.Battles.Find(instanceId) is { RaidBoss: { } id } open && player.Game.FindShared<SharedRaidBoss>(id) is not null
            ? open : throw new Refusal(ErrorReason.RaidBoss_BattleIsOver);

    /// <summary>A battle counts once, with its first damage. Leaderboards of a boss in high-score mode get the score of the whole battle.</summary>
    private static void ScoreOnLeaderboards(Player player, OpenBattle open, SharedRaidBoss shared, double damage)
    {
        if (damage <= 0) return;
        var (began, isFirst) = (DateTime.UnixEpoch.AddSeconds(open.StartedAt), open.RaidBossDamage == 0);
        open.RaidBossDamage += damage;
        if (isFirst) player.ScoreBattle(BattlePoints.For(BattlePoints.RaidBossCost, shared.Boss.Level + 1), began);
        var config = shared.Boss.ConfigRaidBoss!;
        if (config.IsHighScoreMode) player.ScoreRaidBoss(config.RaidBossId, config.ScoreForDamage(open.RaidBossDamage, shared.Boss.Level), began);
    }

    /// <summary>Returns the reported damage, or 0 if the ledger doesn't prove it.</summary>
    private static double FindProvenDamage(RBBattleAttackRequest request, OpenBattle open, SharedRaidBoss shared, Player player)
    {
        if ((Ledgers.CheckDamage(request.ProofOfWork, open, request.DamageAsDouble, player.Game) ?? CheckStrength(request, open, player.Game))
            is not { } problem)
            return request.DamageAsDouble;
        player.Game.Log($"{player.Id}: an attack on {shared.Boss.ConfigId} is refused: {problem}");
        return 0;
    }

    /// <returns>Why the team can't have done so much damage; null if it can.</returns>
    private static string? CheckStrength(RBBattleAttackRequest request, OpenBattle open, GameState game)
    {
        open.RaidBossReports++;
        // Developers can strengthen a team during the battle.
        if (!open.IsSetStrength || game.IsDeveloper) return null;
        var limit = RaidStrikes.LimitOf(open.Strength, open.RaidBossReports, game.UnixSeconds - open.StartedAt);
        return open.RaidBossDamage + request.DamageAsDouble <= limit ? null : $"{request.DamageAsDouble:0} points of damage by a team that can do {limit:0}";
    }
}
