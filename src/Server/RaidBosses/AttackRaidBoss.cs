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
    /// <summary>Far longer than any battle with a clock. It leaves time for pauses.</summary>
    private const int LongestBattleSeconds = 2 * 60 * 60;

    public override RBBattleAttackResponse Handle(RBBattleAttackRequest request, Player player)
    {
        var game = player.Game;
        if (player.Battles.Find(request.BattleInstanceId) is not { RaidBoss: { } id } open || game.FindShared<SharedRaidBoss>(id) is null
            || game.UnixSeconds - open.StartedAt > LongestBattleSeconds) throw new Refusal(ErrorReason.RaidBoss_BattleIsOver);
        var shared = RaidBosses.RequirePresent(player, id);
        var config = shared.Boss.ConfigRaidBoss!;

        var damage = request.DamageAsDouble;
        if (Ledgers.CheckDamage(request.ProofOfWork, open, damage, game) is { } problem)
        {
            game.Log($"{player.Id}: an attack on {config.RaidBossId} is refused: {problem}");
            damage = 0;
        }
        // Somebody else has defeated the boss since this player's last attack.
        if (!config.IsHighScoreMode && shared.Boss.CurrentHealthAsDouble <= 0) damage = 0;
        shared.LetBotsStrike(damage, game);
        var previousGamerId = shared.Attacks.LastOrDefault()?.GamerId;
        var wasStanding = shared.Boss.CurrentHealthAsDouble > 0;
        shared.Strike(player.Card, damage, request.AttackType is { } type && game.Config.GemTypes.ContainsKey(type) ? type : RaidBosses.TypeFor(player), game);
        if (wasStanding && shared.Boss.CurrentHealthAsDouble <= 0 && !config.IsHighScoreMode) player.CountTeam(QuestType.HeroUseTeamKillBoss, QuestType.SkinUseTeamKillBoss);

        var response = new RBBattleAttackResponse(shared.CopyTo(player)) { Participants = shared.Participants };
        if (previousGamerId is null || shared.FindParticipant(previousGamerId) is not { } previous) return response;
        response.PreviousAttackGamer = previous.Gamer;
        // Latest first, since clients use the first entry of each player.
        response.OtherAttacks = [.. shared.Attacks.Where(attack => attack.GamerId != player.Id).Reverse()];
        return response;
    }
}
