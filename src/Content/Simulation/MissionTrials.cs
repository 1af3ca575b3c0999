using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.POW;
using QV.Server;

namespace QV.Content;

/// <summary>Plays missions repeatedly, started like on the server.</summary>
internal sealed class MissionTrials(Book book, Player player, SimulatedPlayer simulated) : IDisposable
{
    private readonly HeadlessBattle _battles = new(book.Data, player) { MatchesPerTurn = simulated.MatchesPerTurn };

    /// <param name="Enemy">The enemy that dealt the most damage; empty after a victory.</param>
    /// <param name="Damage">The damage of each hero, by configuration id.</param>
    public readonly record struct Result(bool IsWon, int Turns, string Enemy, IReadOnlyDictionary<string, double> Damage);

    /// <summary>The linked profile of the simulated player.</summary>
    public static Player Player => ProfileManager.Player!;

    public void Dispose() => _battles.Dispose();

    public Result Play(string missionId, int seed)
    {
        var isWon = _battles.Play(() => Start(missionId), seed, simulated.Choose);
        var (battle, ledger) = (_battles.Battle, _battles.Battle.Pow);
        var damage = new Dictionary<string, double>();
        foreach (var attack in ledger.Ledger.Select(entry => entry.HeroAttack).OfType<HeroAttack>())
        {
            var hero = ledger.Heroes?.GetValueOrDefault(attack.HeroIdx) is { } id && Player.Heroes!.TryGetValue(id, out var own) ? own.ConfigHeroId : "others";
            damage[hero] = damage.GetValueOrDefault(hero) + attack.AttackPoints;
        }
        var strongest = isWon ? "" : battle.CurrentWave?.Enemies.Where(enemy => enemy.CurrentHealthPoints > 0).MaxBy(enemy => enemy.AttackPoints)?.Enemy.EnemyId ?? "the turn limit";
        return new(isWon, battle.MoveCount, strongest, damage);
    }

    private BattleSceneModel Start(string missionId)
    {
        var model = BattleSceneModel.CreateMissionModel(missionId, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null, randomStart: 0, debug: true);
        var (waves, instance) = (book.Rules.Missions[missionId].Waves, 0);
        model.Begin(new StartMissionResponse("simulation", missionId,
        [
            .. waves.Select((wave, index) => new MissionWave(index + 1, wave.Type, wave.FormationId,
                [.. wave.Enemies.Select(enemy => new MissionWaveEnemy(enemy.EnemyId, enemy.Level - 1, book.Data.Enemies[enemy.EnemyId].InitialTurn, []) { EnemyInstanceId = ++instance })])),
        ])
        { PowEvents = [EventType.HeroAttack] });
        return model;
    }
}
