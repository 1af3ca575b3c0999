using QV.Config;
using QV.Protocol;
using QV.Protocol.POW;

namespace QV;

public sealed partial class Battle
{
    /// <summary>Creates the battle from the server's response, with the player's team.</summary>
    public static Battle CreateBattle(Mission newMission, BattleSceneModel model)
    {
        var game = model.Game;
        var (data, player) = (game.Data, game.Player!);
        var start = model.MissionProvider ?? throw new InvalidOperationException("the server has not started the battle");
        var situations = model.SituationProvider.GetAttackerSituationIds();
        var defenderRelics = start.GetDefenderRelics(model.SituationProvider.GetDefenderSituationIds());
        var missionWaves = start.GetMissionWaves();
        TestDebugHasLoots(game, missionWaves);

        var reach = new SkillReach(data, defenderRelics);
        var waves = missionWaves.ConvertAll(wave =>
        {
            wave.Setup(data);
            return new BattleWave(data, wave.Enemies.ConvertAll(CreateEnemy), wave.EnemyFormationId, wave.WaveType, wave.WaveNumber,
                wave.PuzzleAsset, wave.IntroAsset, wave.OutroAsset);
        });
        foreach (var skill in newMission.EnemySkills) reach.Visit(skill);
        foreach (var skill in defenderRelics.SelectMany(relic => relic.ConfigRelic.DefenderSkills)) reach.Visit(skill);
        reach.FollowSpawns();

        var (team, helper) = CreateTeam(game, model);
        foreach (var hero in team) hero.CreateSkills(situations);
        var (gambits, gearSkills) = CreateGear(data, team, player.GetRelics(model.TeamGroupIndex, model.TeamIndex), model.Scrolls, situations);
        var battle = new Battle(
            game, newMission, waves, reach.Enemies, reach.HeroAssets, team, gambits, gearSkills, helper, newTotalGoldToDrop: 0, start,
            start.PowEvents, model.PowerAttackMultiplier);
        foreach (var skill in gearSkills) skill.SetOwner(battle.MissionProxyHero);
        foreach (var enemy in waves.SelectMany(wave => wave.Enemies)) enemy.SetBattle(battle);
        battle.MoveClock = start.MoveClock;
        battle.ResetHPToMax();
        if (game.World.Service<BattleDebugOptions>().StartBattleWithOnlyOneHealth) battle.CurrentTeamHealthPoints = 1;
        return battle;

        BattleEnemy CreateEnemy(MissionWaveEnemy entry)
        {
            entry.Setup(data);
            if (model.Opponents?.ElementAtOrDefault(entry.EnemyInstanceId - 1) is { } opponent) entry.Level = opponent.Level;
            var enemy = new BattleEnemy(data, entry.Enemy!, entry, defenderRelics);
            reach.Visit(enemy);
            return enemy;
        }
    }

    /// <summary>Creates the heroes of the player's team, followed by the helper.</summary>
    private static (List<BattleTeamHero> Team, BattleTeamHero? Helper) CreateTeam(BattleContext game, BattleSceneModel model)
    {
        var (data, player) = (game.Data, game.Player!);
        var team = new List<BattleTeamHero>();
        foreach (var position in Profile.Team.Positions)
            if (player.GetHeroAt(model.TeamGroupIndex, model.TeamIndex, position) is { ConfigHero: not null } hero)
                team.Add(new(data, hero, isLeader: position == Profile.Team.LeaderIndex, isHelper: false));
        if (model.Helper is not { } friend) return (team, null);
        game.World.Log.Info($"helperHero: {friend.LeaderConfigHeroId}");
        var helper = new BattleTeamHero(data, friend.GetProfileHero(data), isLeader: false, isHelper: true);
        team.Add(helper);
        return (team, helper);
    }

    /// <param name="newWaves">At least one.</param>
    /// <param name="enemiesInSkills">The enemies that skills can summon.</param>
    /// <param name="additionalHeroAssets">The heroes whose appearance skills can use.</param>
    /// <param name="relicSkills">The skills of relics and scrolls.</param>
    /// <param name="powEvents">The events that the ledger records; null for none.</param>
    public Battle(
        BattleContext game, Mission newMission, List<BattleWave> newWaves, Dictionary<string, Enemy> enemiesInSkills, List<string> additionalHeroAssets,
        List<BattleTeamHero> newTeamHeroes, List<BattleTeamGambit> newTeamGambits, List<BattleHeroSkill> relicSkills, BattleTeamHero? newHelperHero,
        int newTotalGoldToDrop, IBattleStartMissionProvider missionProvider, HashSet<EventType>? powEvents, double powerAttackMultiplier)
    {
        if (newWaves.Count == 0) throw new ArgumentException("a battle needs at least one wave", nameof(newWaves));
        _game = game;
        StartTime = game.World.Clock.UtcNow;
        _exprVars = new(Formulas);
        _exprContext = Formulas.PushForAll(this);
        try
        {
            InitSkillTypes();
            InitPOW(powEvents);
            (Mission, Waves, FirstWaveNumber) = (newMission, newWaves, newWaves[0].WaveNumber);
            (TeamHeroes, TeamGambits, Helper) = (newTeamHeroes, newTeamGambits, newHelperHero);
            foreach (var token in game.Player?.BattleCurrencyTokens?.Values ?? Enumerable.Empty<Profile.BattleCurrencyToken>())
                UpdateBattleCurrency(token);
            foreach (var hero in TeamHeroes) hero.SetBattle(this);
            foreach (var gambit in TeamGambits) gambit.SetBattle(this);
            foreach (var skill in relicSkills) skill.SetBattle(this);
            MissionInstanceId = missionProvider.MissionInstanceId;
            SkillEnemies = enemiesInSkills;
            SkillHeroAssets = additionalHeroAssets.Distinct().ToDictionary(id => id, id => Data.HeroAssets[id]);
            (TotalGoldToDrop, PowerAttackMultiplier) = (newTotalGoldToDrop, powerAttackMultiplier);

            MissionProxyHero = new(Data) { Battle = this };
            MissionHeroes = [.. TeamHeroes, MissionProxyHero];
            foreach (var skill in newMission.Skills)
                MissionProxyHero.AddSkill(new(this, skill, MissionProxyHero, AbstractSkill.OwnPower, AbstractSkill.EndlessLife) { IsMissionSkill = true });
            foreach (var skill in relicSkills) MissionProxyHero.AddSkill(skill);
            DefenderRelics = missionProvider.GetDefenderRelics(newMission.GetDefenderSituationIds());
            MissionProxyEnemy = BattleEnemy.GetMissionProxy(this);
            foreach (var skill in newMission.EnemySkills)
                MissionProxyEnemy.AddSkillInstance(new BattleEnemySkill(this, skill, MissionProxyEnemy, AbstractSkill.OwnPower, AbstractSkill.EndlessLife));

            BoardConfig = BoardConfig.LoadForMission(Data, newMission, new(() => game.World.Clock.Time), Random);
            RaiseHealth();
            ResetHPToMax();
        }
        catch
        {
            CleanUp();
            throw;
        }
    }

    /// <summary>Gear requires a leader and a matching situation.</summary>
    private static (List<BattleTeamGambit> Gambits, List<BattleHeroSkill> Skills) CreateGear(
        Data data, List<BattleTeamHero> team, List<Profile.Relic> relics, List<Scroll> scrolls, List<string> situations)
    {
        var (gambits, skills) = (new List<BattleTeamGambit>(), new List<BattleHeroSkill>());
        if (team is not [var leader, ..]) return (gambits, skills);
        foreach (var relic in relics)
        {
            if (relic.ConfigRelic is not { } kind || !IsOfUse(kind)) continue;
            if (kind.EquipType == EquipType.Relic) AddSkills(kind, relic.SkillPower, relic, scroll: null);
            else if (kind.EquipType == EquipType.Gambit)
            {
                var gambit = new BattleTeamGambit(data, relic);
                gambit.CreateSkills(situations);
                gambits.Add(gambit);
            }
        }
        foreach (var scroll in scrolls.Where(IsOfUse)) AddSkills(scroll, scroll.SkillPower, relic: null, scroll);
        foreach (var skill in skills) skill.LoadSkillData();
        return (gambits, skills);

        bool IsOfUse(IGear gear) => Situation.SkillAppliesToSituations(gear.GearSituation?.SituationIds, situations);

        void AddSkills(IGear gear, double power, Profile.Relic? relic, Scroll? scroll)
        {
            foreach (var skill in gear.Skills)
                if (Situation.SkillAppliesToSituations(skill.SituationIds, situations))
                    skills.Add(new(null, skill, leader, AbstractSkill.OwnPower, AbstractSkill.EndlessLife) { Power = power, Relic = relic, Scroll = scroll });
        }
    }

    /// <summary>Applies skills that raise the team's health from the start.</summary>
    private void RaiseHealth()
    {
        var healthSkills = ApplyTeamHealthSkills();
        foreach (var hero in TeamHeroes)
        {
            foreach (var skill in healthSkills)
                if (skill.CanApplyToHero(hero, targetSelf: hero == skill.Owner)) RaiseHealth(hero, skill);
            BaseTeamHealthPoints += hero.HealthPoints;
        }
    }

    /// <summary>Adds the bonuses of skills that raise the health of the whole team.</summary>
    /// <returns>The skills that raise the health of single heroes.</returns>
    private List<BattleHeroSkill> ApplyTeamHealthSkills()
    {
        var healthSkills = new List<BattleHeroSkill>();
        var always = new SkillTriggerContext(SkillTriggerType.Always, Formulas);
        foreach (var skill in MissionHeroes.SelectMany(hero => hero.Skills.ToArray()).ToList())
        {
            using var context = Formulas.Push(skill);
            if (!skill.Skill.Evaluate(skill, new(SkillTriggerType.Always, Formulas))) continue;
            if (skill.Skill.SkillTriggers!.Count == 1) skill.TryTrigger(always);
            foreach (var effect in skill.Skill.SkillEffects!)
            {
                switch (effect.Type)
                {
                    case SkillEffectType.ModifyHealthFlat:
                        long bonus = effect.ExValue;
                        BonusTeamHealthPoints += bonus;
                        POWTeamBonusHealth(falloff: false, bonus, skill);
                        break;
                    // A skill with two such effects is listed twice, and applies both effects each time.
                    case SkillEffectType.ModifyHealthTotalPercent or SkillEffectType.ModifyHeroesHealth:
                        healthSkills.Add(skill);
                        break;
                }
            }
        }
        return healthSkills;
    }

    private void RaiseHealth(BattleTeamHero hero, BattleHeroSkill skill)
    {
        using var context = Formulas.Push(skill);
        foreach (var effect in skill.Skill.SkillEffects!)
        {
            if (effect.Type == SkillEffectType.ModifyHealthTotalPercent) hero.AddModifier(skill, HeroStat.HP, 0, effect.ExAmount, effect.ExValue, this);
            else if (effect.Type == SkillEffectType.ModifyHeroesHealth)
                hero.AddModifier(skill, HeroStat.HP, effect.ExValue, effect.ExAmount, effect.ExMultiply, this);
        }
    }

    /// <summary>Finds everything that enemy skills can add to the battle: other enemies and appearances.</summary>
    private sealed class SkillReach(Data data, List<Profile.Relic> defenderRelics)
    {
        private readonly HashSet<Enemy> _visited = [];
        private readonly Queue<Enemy> _spawns = new();

        public Dictionary<string, Enemy> Enemies { get; } = [];
        public List<string> HeroAssets { get; } = [];

        /// <summary>Visits each kind of enemy once.</summary>
        public void Visit(BattleEnemy enemy)
        {
            if (!_visited.Add(enemy.Enemy)) return;
            foreach (var skill in enemy.Skills)
            {
                skill.LoadSkillData();
                skill.TraverseSkillGraph((_, effect) => Collect(effect));
            }
        }

        public void Visit(EnemySkill skill)
        {
            BattleEnemySkill.LoadSkillData(data, skill);
            foreach (var effect in skill.SkillEffects!) Collect(effect);
        }

        public void FollowSpawns()
        {
            while (_spawns.TryDequeue(out var enemy)) Visit(new BattleEnemy(data, enemy, new(), defenderRelics));
        }

        private void Collect(SkillEffect effect)
        {
            if (effect.Type == SkillEffectType.SpawnEnemy) _spawns.Enqueue(Enemies[effect.Enemy!] = data.Enemies[effect.Enemy!]);
            else if (effect.Type == SkillEffectType.LoadEnemyHeroAsset && !string.IsNullOrEmpty(effect.Asset)) HeroAssets.Add(effect.Asset);
        }
    }
}
