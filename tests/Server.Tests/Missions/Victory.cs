using QV.Protocol;
using QV.Protocol.POW;

namespace QV.Tests;

/// <summary>Wins missions by sending a valid ledger, without playing the battle.</summary>
internal static class Victory
{
    /// <param name="skills">How many skills the heroes use.</param>
    /// <param name="gems">How many gems are matched.</param>
    public static void Win(this TestGame game, string mission, int skills = 0, int gems = 0, int team = 0)
    {
        var battle = game.Begin(mission, team);
        game.Send(EndOf(battle, skills, gems));
    }

    /// <summary>Starts a mission, and lets the time of a short battle pass.</summary>
    public static StartMissionResponse Begin(this TestGame game, string mission, int team = 0)
    {
        var battle = game.Send(new StartMissionRequest(mission) { TeamIndex = team });
        game.Server.Clock.Shift += TimeSpan.FromSeconds(10);
        return battle;
    }

    public static EndMissionRequest EndOf(StartMissionResponse battle, int skills = 0, int gems = 0)
    {
        List<MissionWaveEnemy> enemies = [.. battle.MissionWaves.SelectMany(wave => wave.Enemies)];
        return new(battle.MissionInstanceId, 1)
        {
            ProofOfWork = new(
            [
                new(0) { NewGame = new(battle.MissionInstanceId, []) },
                new(0) { TurnBegin = new(0) },
                new(0) { MatchList = new([new(0, [.. new int[gems]], 1, false)]) },
                .. Enumerable.Range(0, skills).Select(_ => new Event(0) { HeroSkill = new(0) }),
                .. enemies.Select((_, index) => new Event(0) { EnemyDeath = new((sbyte)index) }),
                new(0) { GameOver = new(true, 1) },
            ])
            { Enemies = new(enemies.Select((enemy, index) => KeyValuePair.Create((sbyte)index, enemy.EnemyInstanceId))) },
        };
    }
}
