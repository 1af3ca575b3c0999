using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.POW;

namespace QV.Content;

/// <summary>Plays missions one after another, started like on the server.</summary>
internal sealed class MissionTrials : IDisposable
{
    /// <summary>The owner of damage and healing that belong to no hero of the team, such as those of gear.</summary>
    public const string Others = "others";

    private readonly Book _book;
    private readonly SimulatedPlayer _simulated;
    private readonly HeadlessBattle _battles;
    private SimulatedTeam? _team;

    /// <param name="book">Its data must be set up, and belong to this instance alone.</param>
    public MissionTrials(Book book, SimulatedPlayer simulated)
    {
        (_book, _simulated) = (book, simulated);
        _battles = new(book.Data, book.Rules.NewPlayer) { MatchesPerTurn = simulated.MatchesPerTurn, UsesSkill = simulated.UsesSkill };
    }

    public void Dispose() => _battles.Dispose();

    public TrialResult Play(Trial trial)
    {
        using var entered = _battles.Enter();
        var isWon = _battles.Play(() => Start(trial), trial.Seed, _simulated.Choose);
        var battle = _battles.Battle;
        var (damage, healing) = (new Dictionary<string, double>(), new Dictionary<string, double>());
        foreach (var entry in battle.Pow.Ledger)
        {
            if (entry.HeroAttack is { } attack) Add(damage, HeroAt(battle, attack.HeroIdx), attack.AttackPoints);
            else if (entry.TeamHealthChange is { ChangeAsDouble: > 0 } heal) AddHealing(battle, heal, healing);
        }
        var strongest = battle.CurrentWave?.Enemies.Where(enemy => enemy.CurrentHealthPoints > 0).MaxBy(enemy => enemy.AttackPoints);
        return new(isWon, battle.MoveCount, isWon ? "" : strongest?.Enemy.EnemyId ?? "the turn limit", damage, healing);
    }

    private static void AddHealing(Battle battle, TeamHealthChange heal, Dictionary<string, double> healing)
    {
        if (heal.HeroSkillInstanceIds is [var instance, ..])
        {
            var skill = battle.Pow.HeroSkillInstances!.GetValueOrDefault(instance);
            var healer = battle.TeamHeroes.Find(hero => hero.ConfigHero!.AllSkills.Any(candidate => candidate.SkillId == skill));
            Add(healing, healer?.ConfigHero!.HeroId ?? Others, heal.ChangeAsDouble);
            return;
        }
        var recovery = battle.TeamHeroes.Sum(hero => (double)hero.HealthRecoveryPoints);
        if (recovery <= 0) return;
        foreach (var hero in battle.TeamHeroes) Add(healing, hero.ConfigHero!.HeroId!, heal.ChangeAsDouble * hero.HealthRecoveryPoints / recovery);
    }

    private static string HeroAt(Battle battle, sbyte index) =>
        battle.Pow.Heroes?.GetValueOrDefault(index) is { } id && ProfileManager.Player.Heroes!.TryGetValue(id, out var hero) ? hero.ConfigHeroId : Others;

    private static void Add(Dictionary<string, double> amounts, string hero, double amount) => amounts[hero] = amounts.GetValueOrDefault(hero) + amount;

    private BattleSceneModel Start(Trial trial)
    {
        Equip(trial.Team);
        var (data, helper) = (_book.Data, trial.Team.Helper);
        var model = BattleSceneModel.CreateMissionModel(
            trial.MissionId, helper is { } hero ? new("helper", "", DateTimeUTC.Epoc, 0, 0, 0, hero.Level - 1, hero.Id, 0) : null,
            groupIndex: 0, teamIndex: 0, [.. trial.Team.Scrolls.Select(id => data.Scrolls[id])], randomStart: 0, debug: true);
        if (trial.Team.Situations.Count > 0)
            model.SituationProvider = new PracticeBattleSettings { AttackerSituationIds = [.. trial.Team.Situations], DefenderSituationIds = [] };
        var (waves, instance) = (_book.Rules.Missions[trial.MissionId].Waves, 0);
        model.Begin(new StartMissionResponse("simulation", trial.MissionId,
        [
            .. waves.Select((wave, index) => new MissionWave(index + 1, wave.Type, wave.FormationId,
            [
                .. wave.Enemies.Select(enemy => new MissionWaveEnemy(
                    enemy.EnemyId, Math.Max(0, enemy.Level - 1 + trial.LevelShift), data.Enemies[enemy.EnemyId].InitialTurn, [])
                    { EnemyInstanceId = ++instance }),
            ])),
        ])
        { PowEvents = [EventType.HeroAttack, EventType.TeamHealthChange] });
        return model;
    }

    private void Equip(SimulatedTeam team)
    {
        if (_team == team) return;
        _team = team;
        var player = new Player { Heroes = [], Relics = [] };
        foreach (var (id, level) in team.Heroes) player.Heroes[id] = new(id, id, xp: 0, level - 1, DateTimeUTC.Epoc, 0);
        foreach (var id in team.Relics) player.Relics[id] = new(id, id, 0, team.RelicLevel - 1, DateTimeUTC.Epoc);
        player.TeamGroups = [new("1", [new(0, "", [.. player.Heroes.Keys], [.. player.Relics.Keys]) { GroupIndex = 0 }], [])];
        ProfileManager.Instance.ApplyUpdate(player);
    }
}
