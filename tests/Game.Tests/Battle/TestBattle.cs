using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.POW;
using QV.Wire;
using Vantorial.Engine;
using Enemy = QV.Config.Enemy;
using Hero = QV.Config.Hero;
using Relic = QV.Config.Relic;
using World = Vantorial.Engine.World;

namespace QV.Tests;

/// <summary>
/// A battle without a screen. It uses the game's content, plus what a test adds in shorthand: skills such as
/// "HeroTap" with "Damage(100)", heroes and enemies with round numbers.
/// </summary>
internal sealed class TestBattle : IDisposable
{
    private static readonly Lazy<byte[]> Content = new(() =>
    {
        var writing = new TTinyProtocol();
        Book.Write().Data.Write(writing);
        return writing.Written.ToArray();
    });

    private readonly ManualTime _time = new();
    private readonly List<(string Id, int Level)> _team = [];
    private readonly List<Profile.Relic> _relics = [];
    private readonly List<List<string>> _waves = [];
    private Battle? _battle;

    public World World { get; }
    public Data Data { get; } = new();
    public BattleSceneModel Model { get; private set; } = null!;

    /// <summary>The battle. It starts on first access.</summary>
    public Battle Battle => _battle ??= Begin();

    /// <summary>The events in the ledger.</summary>
    public List<QV.Protocol.POW.Event> Ledger => Battle.Pow.Ledger;

    /// <summary>The leader.</summary>
    public BattleTeamHero Hero => Battle.TeamHeroes[0];

    /// <summary>The first enemy of the first wave.</summary>
    public BattleEnemy Enemy => Battle.Waves[0].Enemies[0];

    public HashSet<EventType> PowEvents { get; set; } = [.. Enum.GetValues<EventType>()];

    public Mission Mission => Data.Missions.Values.First();

    public TestBattle(int seed = 1)
    {
        World = new World(_time) { Random = new Random(seed) };
        GameParts.AddTo(World);
        Data.Read(new TTinyProtocol(Content.Value));
        Data.SharedExpressionContext.Random = new Random(seed);
    }

    // --- Content

    /// <param name="triggers">Such as "TurnEnd, Random(0.5)".</param>
    /// <param name="effects">Such as "Damage(ATK * 2, count=3)".</param>
    public Skill AddSkill(string id, string triggers, params string[] effects) => Data.Skills[id] = Members.Complete(new Skill
    {
        IconAssetId = SomeIcon, SkillTriggers = Shorthand.Triggers(triggers), SkillEffects = [.. effects.Select(Shorthand.Effect)],
    });

    /// <inheritdoc cref="AddSkill"/>
    public EnemySkill AddEnemySkill(string id, string triggers, params string[] effects) => Data.EnemySkills[id] = Members.Complete(new EnemySkill
    {
        IconAssetId = SomeIcon, SkillTriggers = Shorthand.EnemyTriggers(triggers), SkillEffects = [.. effects.Select(Shorthand.Effect)],
    });

    /// <summary>Adds a hero to the team. The first hero is the leader, and the first skill the active one.</summary>
    public Hero AddHero(string id, AffinityID affinity = AffinityID.Fire, int attack = 100, int health = 1000, int recovery = 50, params string[] skills)
    {
        var like = Data.Heroes.Values.First(hero => !hero.HideInUi);
        _team.Add((id, 0));
        foreach (var table in new[] { Data.Assets }) table[id] = table[like.HeroId!];
        Data.HeroAssets[id] = Members.Complete(new HeroAsset { HeroId = id, AffinityId = affinity });
        return Data.Heroes[id] = Members.Complete(new Hero
        {
            HeroId = id, AffinityId = affinity, AttackBase = attack, HealthBase = health, RecoveryBase = recovery,
            HeroLevelCurveId = like.HeroLevelCurveId, AwakeningCurveId = like.AwakeningCurveId, HeroPvpTypeId = like.HeroPvpTypeId,
            GenerationId = like.GenerationId,
            SellCurrencyId = like.SellCurrencyId, LeaderSkillId = NoSkill, ActiveSkillId = skills.FirstOrDefault(NoSkill),
            AdditionalSkillIds = [.. skills.Skip(1)],
        });
    }

    /// <summary>Adds an enemy to the last wave.</summary>
    public Enemy AddEnemy(string id, AffinityID affinity = AffinityID.Water, int attack = 100, int health = 1000, int defence = 0, int turns = 3,
        params string[] skills)
    {
        var like = Data.Enemies.Values.First();
        Data.Assets[id] = Data.Assets[like.HeroAssetId];
        Data.HeroAssets[id] = Members.Complete(new HeroAsset { HeroId = id, AffinityId = affinity });
        var hero = Data.Heroes[like.HeroAssetId];
        Data.Heroes[id] = Members.Complete(new Hero
        {
            HeroId = id, AffinityId = affinity, HeroLevelCurveId = hero.HeroLevelCurveId, AwakeningCurveId = hero.AwakeningCurveId,
            HeroPvpTypeId = hero.HeroPvpTypeId,
            GenerationId = hero.GenerationId, SellCurrencyId = hero.SellCurrencyId, LeaderSkillId = NoSkill, ActiveSkillId = NoSkill,
        });
        if (_waves.Count == 0) AddWave();
        _waves[^1].Add(id);
        return Data.Enemies[id] = Members.Complete(new Enemy
        {
            EnemyId = id, HeroAssetId = id, Attack = attack, HealthAsDouble = health, Defense = defence, Turn = turns, InitialTurn = turns,
            EnemyFxAssetId = like.EnemyFxAssetId, DeathFxAssetId = like.DeathFxAssetId, SkillIds = [.. skills],
        });
    }

    /// <summary>Adds a wave. Enemies that are added later join it.</summary>
    public void AddWave(params string[] enemies) => _waves.Add([.. enemies]);

    /// <summary>Adds a relic to the team.</summary>
    public Relic AddRelic(string id, EquipType type, int power, params string[] skills)
    {
        _relics.Add(new(id, id, 0, 0, DateTimeUTC.Epoc));
        return Data.Relics[id] = Members.Complete(new Relic
        {
            RelicId = id, EquipType = type, PowerBase = power, SkillIds = [.. skills], ActiveSkillId = type == EquipType.Gambit ? skills[0] : "",
            LevelCurveId = Data.HeroLevelCurves.Keys.First(), IconAssetId = SomeIcon,
        });
    }

    /// <summary>Adds heroes of the game to the team, all at this level.</summary>
    public void AddGameHeroes(int level, params string[] heroes) => _team.AddRange(heroes.Select(id => (id, level)));

    // --- Time

    public void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            _time.Advance(1 / 60d);
            World.Step();
            World.EndFrame();
        }
    }

    /// <summary>Enters the first wave, as the controller does.</summary>
    public TestBattle EnterWave()
    {
        Battle.CurrentWaveIdx++;
        return this;
    }

    public void Dispose()
    {
        _battle?.CleanUp();
        World.Dispose();
    }

    private string NoSkill => Data.Heroes.Values.First().LeaderSkillId;

    private string SomeIcon => Data.Skills.Values.First().IconAssetId;

    private Battle Begin()
    {
        Data.Context = new GameDataContext();
        Data.Setup();
        ConfigManager.Instance.Use(Data);
        var player = new Player
        {
            BasicInfo = Members.Complete(new BasicInfo()), Heroes = [], Relics = [], Currencies = [],
            TeamGroups = [new("1", [new(0, "1", [.. _team.Select(hero => hero.Id)], [.. _relics.Select(relic => relic.RelicId)])], [])],
        };
        foreach (var (id, level) in _team) player.Heroes.Add(id, new(id, id, 0, level, DateTimeUTC.Epoc, 0));
        foreach (var relic in _relics) player.Relics.Add(relic.RelicId, relic);
        ProfileManager.Instance.ApplyUpdate(player);
        Model = BattleSceneModel.CreateMissionModel(Mission.MissionId, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: null,
            randomStart: 0, debug: true);
        var instance = 0;
        Model.Begin(new StartMissionResponse("battle", Mission.MissionId, [.. _waves.Select((enemies, i) => new MissionWave(i, MissionWaveType.Standard, "five",
            enemies.ConvertAll(id => new MissionWaveEnemy(id, 0, Data.Enemies[id].InitialTurn, []) { EnemyInstanceId = ++instance })))])
        {
            PowEvents = PowEvents
        });
        return Battle.CreateBattle(Mission, Model);
    }
}
