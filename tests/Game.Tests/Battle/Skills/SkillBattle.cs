using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.POW;
using Vantorial.Engine;
using Vantorial.Tests;
using Enemy = QV.Config.Enemy;
using Relic = QV.Profile.Relic;

namespace QV.Tests;

/// <summary>
/// A battle without a screen: Ann (fire), Ben and Cid (water) against three enemies with 1000 health each. Tests
/// define the skills before they start it.
/// </summary>
public abstract class SkillBattle : TestWorld
{
    private readonly SmallGame _game = new();

    protected Data Data => _game.Data;
    protected Battle Battle { get; private set; } = null!;
    protected BattleController Controller { get; private set; } = null!;
    protected BattleTeamHero Ann => Battle.TeamHeroes[0];
    protected BattleTeamHero Ben => Battle.TeamHeroes[1];
    protected BattleTeamHero Cid => Battle.TeamHeroes[2];
    protected List<BattleEnemy> Enemies => Battle.CurrentWave!.Enemies;
    protected EventLog Seen { get; } = new();

    protected SkillBattle()
    {
        var gems = PlainGems.MakeConfig(7, 5).Data;
        Data.Board = gems.Board;
        Data.BoardShapes = gems.BoardShapes;
        Data.GemFamilies = gems.GemFamilies;
        Data.GemTypes = gems.GemTypes;
        Data.GemMatchRules = gems.GemMatchRules;
        (Data.Assets, Data.AttackVFXs) = (gems.Assets, gems.AttackVFXs);
        (Data.Board.ExtraTimes, Data.Board.AffinityPercentages, Data.Board.ComboTexts) = ([], [], []);
        Data.Settings.ChipDamage = 1;
        Data.Settings.EnableSkillPhaseResolution = true;
        foreach (var type in (string[])["fun", "curse"]) Data.SkillTypes[type] = new(type, SmallGame.Text);
        foreach (var affinity in (AffinityID[])[AffinityID.Fire, AffinityID.Water]) Data.AffinityRelationships[affinity] = [];
        Data.AffinityRelationships[AffinityID.Fire] = [new(AffinityID.Fire, AffinityID.Water, 0.5)];
        Data.EnemyFormations = new()
        {
            ["three"] = [new("three", 0, 0, 0), new("three", 1, 0, 0), new("three", 2, 0, 0)],
            ["five"] = [.. Enumerable.Range(0, 5).Select(x => new EnemyFormation("five", x, 0, 0))]
        };
        Kind("ann", AffinityID.Fire);
        Kind("ben", AffinityID.Water);
        Kind("cid", AffinityID.Water);
        Kind("frog", AffinityID.Fire);
        Data.Enemies["frog"] = new()
        {
            EnemyId = "frog", HeroAssetId = "frog", HeroTypeIds = [], SkillIds = [], Turn = 3, InitialTurn = 2, Attack = 40, HealthAsDouble = 1000,
            EnemyFxAssetId = "none", DeathFxAssetId = "none",
        };
    }

    private void Kind(string id, AffinityID affinity)
    {
        var hero = _game.AddHeroKind(id, affinity);
        (hero.AttackBase, hero.HealthBase, hero.RecoveryBase) = (100, 1000, 50);
    }

    // --- Skills

    protected static SkillEffect Effect(SkillEffectType type, double? value = null, double? count = null) => new(type)
    {
        Value = value is { } v ? new(v) : null, Count = count is { } c ? new(c) : null,
    };

    protected static SkillEffect Make(SkillEffectType type, params string[] skills) => new(type) { Skillids = [.. skills] };

    /// <summary>Returns a hero skill that an event triggers.</summary>
    protected Skill HeroSkill(string id, SkillTriggerType trigger, params SkillEffect[] effects) => HeroSkill(id, new SkillTrigger(trigger), effects);

    protected Skill HeroSkill(string id, SkillTrigger trigger, params SkillEffect[] effects) =>
        Data.Skills[id] = new(false, ["fun"], SmallGame.Text, [], SmallGame.Text, "none", [], [], [], [], false)
        {
            SkillTriggers = [trigger],
            SkillEffects = [.. effects]
        };

    protected EnemySkill FoeSkill(string id, EnemySkillTriggerType trigger, params SkillEffect[] effects) =>
        FoeSkill(id, new EnemySkillTrigger(trigger), effects);

    protected EnemySkill FoeSkill(string id, EnemySkillTrigger trigger, params SkillEffect[] effects) =>
        Data.EnemySkills[id] = new(["curse"], SmallGame.Text, [], SmallGame.Text, "none", [], [], [], [], false)
        {
            SkillTriggers = [trigger],
            SkillEffects = [.. effects]
        };

    // --- The battle

    protected void Begin()
    {
        var heroes = ((string[])["ann", "ben", "cid"]).Select(id => _game.AddHero(id, id)).ToList();
        _game.Start();
        ConfigManager.Instance.Use(Data);
        Data.SharedExpressionContext.Random = new Random(1);
        var team = heroes.Select((hero, place) => new BattleTeamHero(Data, hero, isLeader: place == 0, isHelper: false)).ToList();
        var foes = Enumerable.Range(0, 3).Select(_ => Foe(Data.Enemies["frog"])).ToList();
        var mission = new Mission { AffinityPercentageInitial = [1, 1, 1, 1, 1, 1], AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1] };
        Battle = new(BattleContext.Current, mission, [new(Data, foes, "three", MissionWaveType.Standard, 1, null, null, null)],
            new() { ["frog"] = Data.Enemies["frog"] }, [], team, [], [], null, 0, new Start(), [.. Enum.GetValues<EventType>()], 1);
        foreach (var foe in foes) foe.SetBattle(Battle);
        Battle.CurrentWaveIdx = 0;

        var stage = new SceneObject("battle", World.PersistentScene.Root);
        stage.Add(new Machine { Graph = MachineGraph.Parse("""
                <Machine>
                    <State name="HeroAttack">
                        <On event="collectDrops" to="CollectDrops"/><On event="gamerLose" to="Lost"/><On event="turn" to="TurnBegin"/>
                    </State>
                    <State name="EnemyTurn"><FrameLogicRoutine routine="EnemyAttackHandler"/></State>
                    <On event="enemies" to="EnemyTurn"/>
                    <State name="TeamTurn">
                        <FrameLogicRoutine routine="GamerAttackHandler"/>
                        <On event="collectDrops" to="CollectDrops"/>
                    </State>
                    <On event="team" to="TeamTurn"/>
                    <State name="TurnBegin"><FrameLogicRoutine routine="TurnBeginHandler"/></State>
                    <State name="CollectDrops"/>
                    <State name="Lost"/>
                </Machine>
                """) });
        Controller = stage.Add<BattleController>();
        Controller.Battle = Battle;
        Controller.Model = new() { GameMode = MissionParentType.Region, Mission = mission };
        Controller.BoardRenderController = stage.Add<BoardRenderController>();
        Controller.HeroSkills = LegacySkillEffectHandler.CreateHeroSkillsHandler(Battle, Controller.BoardRenderController);
        Controller.EnemySkills = LegacySkillEffectHandler.CreateEnemySkillsHandler(Battle, Controller.BoardRenderController);
        Controller.AddObserver(Seen);
    }

    private BattleEnemy Foe(Enemy kind)
    {
        var entry = new MissionWaveEnemy(kind.EnemyId, 0, kind.InitialTurn, []);
        entry.SetEnemy(kind, 0);
        return new(Data, kind, entry, []);
    }

    protected BattleHeroSkill Give(BattleTeamHero hero, string id)
    {
        var skill = new BattleHeroSkill(Battle, Data.Skills[id], hero, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
        skill.LoadSkillData();
        hero.AddSkill(skill);
        return skill;
    }

    protected BattleEnemySkill Give(BattleEnemy enemy, string id)
    {
        var skill = new BattleEnemySkill(Battle, Data.EnemySkills[id], enemy, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
        skill.LoadSkillData();
        enemy.AddSkillInstance(skill);
        return skill;
    }

    /// <summary>
    /// Sends an event to all skills and resolves them, as a turn does. It has to finish immediately.
    /// </summary>
    protected void Happen(SkillTriggerType what, IExpressionContextProvider? vs = null, double lastDamage = 0, double value = 0) =>
        Run(Controller.RetriggerSkillEvent(new(what, Data.SharedExpressionContext) { Vs = vs, LastDamage = lastDamage, Value = value, EventName = "" }));

    protected void Run(System.Collections.IEnumerator steps) => Assert.Null(Controller.StartRoutineFast(steps));

    /// <summary>Returns the changes to the battle's numbers as text: "frog1 health -100, ann knockout +2".</summary>
    protected string ChangesOf(Action steps)
    {
        var before = Numbers().ToList();
        steps();
        return string.Join(", ", Numbers().ToList().Zip(before, (now, then) => (now.Name, Change: now.Value - then.Value)).Where(entry => entry.Change != 0)
            .Select(entry => string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{entry.Name} {entry.Change:+0.##;-0.##}")));
    }

    private IEnumerable<(string Name, double Value)> Numbers()
    {
        yield return ("team health", Battle.CurrentTeamHealthPoints);
        yield return ("shield", Battle.CurrentTeamShieldPoints);
        foreach (var hero in Battle.TeamHeroes)
        {
            var name = hero.ConfigHero!.HeroId;
            yield return ($"{name} knockout", hero.TurnKnockout);
            yield return ($"{name} attack", hero.AttackPoints);
            yield return ($"{name} recovery", hero.HealthRecoveryPoints);
            yield return ($"{name} charge", hero.Skills.Sum(skill => skill.CurrentCharge));
        }
        for (var i = 0; i < 3; i++)
        {
            yield return ($"frog{i + 1} health", Enemies[i].CurrentHealthPoints);
            yield return ($"frog{i + 1} turns", Enemies[i].TurnsUntilAttack);
            yield return ($"frog{i + 1} attack", Enemies[i].AttackPoints);
        }
    }

    private sealed class Start : IBattleStartMissionProvider
    {
        public string MissionInstanceId => "battle";
        public float MoveClock => 0;
        public List<Reward> FirstVictoryRewards => [];
        public List<Reward> ParticipationRewards => [];
        public HashSet<EventType>? PowEvents => null;
        public QV.Protocol.Battle.BattleContinueType BattleContinueType => default;
        public void Setup(Data data) { }
        public List<MissionWave> GetMissionWaves() => [];
        public List<Relic> GetDefenderRelics(List<string> situationIds) => [];
    }
}

/// <summary>Records the events that the views of a battle receive, except for skill activations.</summary>
public sealed class EventLog : IBattleControllerObserver
{
    public List<string> Lines { get; } = [];

    public override string ToString() => string.Join(", ", Lines);

    private System.Collections.IEnumerator? Add(string line)
    {
        if (!line.EndsWith(":Activate")) Lines.Add(line);
        return null;
    }

    System.Collections.IEnumerator? IBattleControllerObserver.FXSkillEvent(BattleHeroSkill skill, Dictionary<string, object?> info) =>
        Add($"{skill.SkillId}:{info["eventname"]}");
    System.Collections.IEnumerator? IBattleControllerObserver.FXEnemySkillEvent(BattleEnemySkill skill, Dictionary<string, object?> info) =>
        Add($"{skill.SkillId}:{info["eventname"]}");
    System.Collections.IEnumerator? IBattleControllerObserver.ShieldBlock(double damage) => Add($"blocked {damage}");
    System.Collections.IEnumerator? IBattleControllerObserver.EnemyDeath(BattleEnemy enemy) => Add("death");
    System.Collections.IEnumerator? IBattleControllerObserver.OpenPortal() => Add("portal");
    System.Collections.IEnumerator? IBattleControllerObserver.SkillSpawnEnemies(List<BattleEnemy> enemies, SkillEffect effect) =>
        Add($"spawned {enemies.Count}");
}
