using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV.Server;

/// <summary>
/// Creates a raid boss, and the others of its series, even while its activity is closed. On request, the fight against it has already begun
/// or ended.
/// </summary>
public sealed class SpawnRaidBoss : Handler<SpawnRaidBossRequest, SpawnRaidBossResponse>
{
    public override SpawnRaidBossResponse Handle(SpawnRaidBossRequest request, Player player)
    {
        var game = player.Game;
        if (!game.Config.RaidBosses.TryGetValue(request.RaidBossId, out var config)) throw new Refusal($"there is no raid boss {request.RaidBossId}");
        var levels = game.Config.RaidBossCurves[config.HealthCurveId].Count;
        if (request.Level < 1 || request.Level > levels) throw new Refusal($"{request.RaidBossId} has the levels 1 to {levels}, not {request.Level}");
        var shared = config.MultiBoss is { } series
            ? RaidSpawns.Spawn(player, series, request.Level - 1)[series.RaidBossIds.IndexOf(request.RaidBossId)]
            : RaidSpawns.Spawn(player, request.RaidBossId, request.Level - 1);
        if (request.State is not { } name) return new();

        if (!Enum.TryParse<RaidBoss.State>(name, out var state)) throw new Refusal($"raid bosses have no state {name}");
        var bots = game.Rules.Bots.Select(bot => game.FindCard(bot.BasicInfo!.GamerId)!);
        // The damage in percent of the health.
        var (own, others) = state switch
        {
            RaidBoss.State.Victory => (60, [25, 15]),
            RaidBoss.State.Killed => (0, [55, 45]),
            RaidBoss.State.Escaped => (20, [30]),
            RaidBoss.State.Full => (0, Enumerable.Repeat(5, shared.Boss.ConfigRaidBoss!.MaxParticipants).ToArray()),
            RaidBoss.State.Active => (10, [30, 20]),
            RaidBoss.State.MVP => (40, [20]),
            _ => (0, Array.Empty<int>()),
        };
        foreach (var (bot, percent) in bots.Zip(others)) Fight(bot, percent);
        if (own > 0) Fight(player.Card, own);
        if (state == RaidBoss.State.Escaped) shared.Boss.EscapeTime = DateTimeUTC.FromDateTime(game.Now.AddSeconds(-1));
        shared.CopyTo(player);
        return new();

        void Fight(SocialBasicInfo gamer, int percent)
        {
            if (shared.FindParticipant(gamer.GamerId) is null) shared.Participants.Add(new(gamer, battles: 0, rallied: false));
            shared.CountBattle(gamer);
            shared.Strike(gamer, shared.Boss.MaxHealth * percent / 100, RaidBosses.TypeFor(gamer, game.Config), game.UnixSeconds);
        }
    }
}
