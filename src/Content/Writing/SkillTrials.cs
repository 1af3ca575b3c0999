using QV.Config;
using QV.Profile;
using QV.Protocol;
using static QV.Config.SkillEffectType;

namespace QV.Content;

/// <summary>
/// Fires every skill, and those that it creates, in a battle without a screen, and finds effects that change nothing.
/// The battle is paused before the player's first move. All heroes and enemies are wounded, and nobody can die.
/// </summary>
internal sealed class SkillTrials : IDisposable
{
    /// <summary>Some skills depend on chance. Only those that fail in all battles are reported.</summary>
    private const int Battles = 40;

    private const int MostFrames = 500, Level = 20;
    private const double Endless = 1e9, Wounded = 0.3, Struck = 1e6;

    private readonly Data _data;
    private readonly HeadlessBattle _play;

    /// <summary>The ids of the team: one hero of each affinity.</summary>
    private readonly List<string> _cast;

    /// <summary>The mission with the most kinds of gems, since some skills need a certain one.</summary>
    private readonly string _mission;

    private Battle Battle => _play.Battle;

    private SkillTrials(Data data)
    {
        _data = data;
        _cast = [.. data.Heroes.Where(hero => !hero.Value.HideInUi).DistinctBy(hero => hero.Value.AffinityId).Select(hero => hero.Key)];
        _mission = data.Missions.MaxBy(static mission => mission.Value.AffinityPercentageInitial.Count(static weight => weight > 0)).Key;
        _play = new(data, new Player { BasicInfo = Members.Complete(new BasicInfo()), Heroes = [], Relics = [], Currencies = [] }) { TapsHeroes = false };
    }

    public void Dispose() => _play.Dispose();

    public static IEnumerable<string> Check(Data data)
    {
        using var trials = new SkillTrials(data);
        var subSkills = data.Skills.Values.SelectMany(skill => skill.SubSkillIds).Concat(data.EnemySkills.Values.SelectMany(skill => skill.SubSkillIds))
            .ToHashSet();
        foreach (var id in data.Skills.Keys.Where(id => !subSkills.Contains(id)))
        {
            var owner = data.Heroes.FirstOrDefault(hero => hero.Value.AllSkills.Contains(data.Skills[id])).Key ?? trials._cast[0];
            foreach (var problem in trials.Try(data.Skills[id], owner, null, () => trials.GiveHero(id))) yield return $"{nameof(data.Skills)}[{id}]: {problem}";
        }
        foreach (var id in data.EnemySkills.Keys.Where(id => !subSkills.Contains(id)))
        {
            var owner = data.Enemies.FirstOrDefault(enemy => enemy.Value.SkillIds.Contains(id)).Key;
            foreach (var problem in trials.Try(data.EnemySkills[id], trials._cast[0], owner, () => trials.GiveEnemy(id)))
                yield return $"{nameof(data.EnemySkills)}[{id}]: {problem}";
        }
    }

    private IEnumerable<string> Try(ISkillDescriptor skill, string hero, string? enemy, Func<AbstractSkill> give)
    {
        List<string> problems = [];
        for (var seed = 1; seed <= Battles; seed++)
        {
            Begin(skill, hero, enemy, seed);
            var now = Problems(give()).Distinct().ToList();
            problems = seed == 1 ? now : [.. problems.Intersect(now)];
            if (problems.Count == 0) break;
        }
        return problems;
    }

    private IEnumerable<string> Problems(AbstractSkill skill)
    {
        _play.Errors.Clear();
        var before = Look();
        // This skill may respond to other active skills or end them, so activate some.
        foreach (var type in NeededTypes(skill.SkillDesc).ToList())
            if (_data.EnemySkills.FirstOrDefault(other => other.Value.Types.Contains(type)).Key is { } id && GiveEnemy(id) is var other && Fire(other))
                Resolve(other);

        // Skills for the start of a battle or turn have worked before the first look, so they have to work again.
        var hasWorked = skill is { Activated: true, ActivationResponse: false };
        if (hasWorked) skill.Reset();
        if (!skill.Activated && !Fire(skill)) return hasWorked ? [] : ["nothing sets it off"];
        Resolve(skill);
        return [.. _play.Errors, .. FindIdleEffects(skill, before, Look(), [])];
    }

    // --- The battle

    /// <summary>
    /// Returns the lowest number for all chances in the first battle, so that rare skills work. The other battles are random, since an event can
    /// trigger one of several skills at random.
    /// </summary>
    private sealed class Luck(int seed) : Random(seed)
    {
        private readonly bool _isFirst = seed == 1;

        public override float NextSingle() => _isFirst ? float.Epsilon : base.NextSingle();
    }

    private void Begin(ISkillDescriptor skill, string hero, string? enemy, int seed)
    {
        var mission = TriggersOf(skill).FirstOrDefault(static trigger => trigger.Kind == SkillTriggerType.Mission)?.Mission ?? _mission;
        var relic = _data.Relics.Values.FirstOrDefault(relic => relic.Skills.Contains(skill))?.RelicId;
        var scrolls = _data.Scrolls.Values.Where(scroll => scroll.Skills.Contains(skill)).ToList();
        List<string> team = [hero, .. _cast.Where(id => _data.Heroes[id].AffinityId != _data.Heroes[hero].AffinityId).Take(4)];
        var player = ProfileManager.Player;
        player.Heroes!.Clear();
        foreach (var id in team)
        {
            player.Heroes[id] = new(id, id, 0, Level, DateTimeUTC.Epoc, 0);
            player.Heroes[id].Setup(_data);
        }
        player.Relics!.Clear();
        if (relic is not null) player.Relics[relic] = Profile.Relic.TempRelic(_data, relic, 0, 0);
        player.TeamGroups = [new("1", [new(0, "1", team, relic is null ? [] : [relic])], [])];
        // Some skills wait until few enemies are left.
        var most = TriggersOf(skill).FirstOrDefault(static trigger => trigger.Kind == SkillTriggerType.EnemyCountLess) is { } few
            ? (int)few.ExThreshold - 1 : 3;
        var kinds = _data.Enemies.Keys.Where(id => id != enemy).Take(enemy is null ? most : most - 1);
        _play.Begin(() =>
        {
            var model = BattleSceneModel.CreateMissionModel(mission, helper: null, groupIndex: 0, teamIndex: 0, scrolls, randomStart: 0, debug: true);
            // Gear for certain battles has its effect in this one too.
            model.SituationProvider = new PracticeBattleSettings { AttackerSituationIds = [.. _data.Situations.Keys], DefenderSituationIds = [] };
            model.Begin(new StartMissionResponse("trial", model.Mission.MissionId,
            [
                new MissionWave(1, MissionWaveType.Standard, _data.EnemyFormations!.Keys.Last(),
                    [.. (enemy is null ? kinds : kinds.Prepend(enemy))
                        .Select((id, place) => new MissionWaveEnemy(id, Level, 9, []) { EnemyInstanceId = place + 1 })]),
            ]));
            return model;
        }, seed);
        _data.SharedExpressionContext.Random = new Luck(seed);
        StepUntil(() => _play.Controller.ActiveStateName == BattlePhase.GamerWaitForFirstMatch && _play.Board.UserInteractionEnabled);

        Battle.BaseTeamHealthPoints = Endless;
        Battle.CurrentTeamHealthPoints = Endless * Wounded;
        foreach (var foe in Battle.CurrentWave!.Enemies) (foe.MaxHealthPoints, foe.CurrentHealthPoints) = (Endless, Endless * Wounded);
        foreach (var member in Battle.TeamHeroes) member.ActiveSkill?.SetCharge(0.5);
        // Skills that revive heroes need one who is knocked out.
        Battle.TeamHeroes[^1].TurnKnockout = 5;
    }

    private BattleHeroSkill GiveHero(string id)
    {
        if (Everything().FirstOrDefault(candidate => candidate.SkillId == id) is BattleHeroSkill existing) return existing;
        var owner = Battle.TeamHeroes[0];
        var skill = new BattleHeroSkill(Battle, _data.Skills[id], owner, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
        owner.AddSkill(skill);
        return Prepare(skill);
    }

    private BattleEnemySkill GiveEnemy(string id)
    {
        var owner = Battle.CurrentWave!.Enemies[0];
        if (owner.Skills.Find(candidate => candidate.SkillId == id) is BattleEnemySkill existing) return existing;
        var relic = _data.Relics.Values.FirstOrDefault(relic => relic.DefenderSkillIds?.Contains(id) == true);
        var skill = new BattleEnemySkill(Battle, _data.EnemySkills[id], owner, relic?.PowerAtLevel(0) ?? AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
        owner.AddSkillInstance(skill);
        return Prepare(skill);
    }

    private T Prepare<T>(T skill) where T : AbstractSkill
    {
        skill.LoadSkillData();
        if (skill.Initialize()) Run(_play.Controller.InitializeSkills([skill]));
        return skill;
    }

    private void Resolve(AbstractSkill skill) => Run(_play.Controller.ResolveMixedSkills([skill], true));

    private void Run(System.Collections.IEnumerator steps)
    {
        if (_play.Controller.StartRoutineFast(steps) is { } routine) StepUntil(() => routine.Ended);
    }

    private void StepUntil(Func<bool> isDone)
    {
        for (var frames = 0; !isDone(); frames++)
        {
            if (frames == MostFrames)
                throw new TimeoutException($"a battle to try skills in stays in {_play.Controller.ActiveStateName}: {string.Join("; ", _play.Errors)}");
            _play.Step();
        }
    }

    // --- Triggers

    private static IEnumerable<ISkillTrigger> TriggersOf(ISkillDescriptor skill) =>
        skill is Skill own ? own.SkillTriggers! : ((EnemySkill)skill).SkillTriggers!;

    private static IEnumerable<string> NeededTypes(ISkillDescriptor skill) =>
        TriggersOf(skill).Where(trigger => trigger.Kind is SkillTriggerType.EnemySkill or SkillTriggerType.EnemySkillActivated or SkillTriggerType.IfEnemySkill)
            .Select(trigger => trigger.Skill)
            .Concat(skill.SkillEffects!.Where(effect => effect.Type is DispelEnemySkills or DispelTarget).Select(effect => effect.Skill)).OfType<string>()
            .Distinct();

    /// <summary>Raises the events that the skill's triggers wait for.</summary>
    private bool Fire(AbstractSkill skill)
    {
        if (skill is BattleHeroSkill heroSkill) heroSkill.SetCharge(1);
        foreach (var trigger in TriggersOf(skill.SkillDesc).Where(static trigger => trigger.Kind == SkillTriggerType.TurnCountGreaterEqual))
            while (skill.TurnCount < trigger.ExThreshold) skill.TurnEnd();
        skill.Cooldown = 0;
        foreach (var trigger in TriggersOf(skill.SkillDesc))
        {
            if (trigger.Skill is { } type)
                skill.SetTargetEnemySkill(Battle.GetAllEnemySkills().OfType<BattleEnemySkill>().FirstOrDefault(other => other.SkillDesc.Types.Contains(type)));
            var context = new SkillTriggerContext(trigger.Kind, _data.SharedExpressionContext)
            {
                Value = trigger.Kind == SkillTriggerType.EggHatch ? trigger.Value : 0,
                Affinity = skill.GetSkillAffinity(trigger.Affinity),
                EventName = trigger.Phases?.FirstOrDefault() ?? trigger.Condition ?? "",
                CurrencyId = trigger.Currency,
                LastDamage = Struck,
                Vs = trigger.Kind is SkillTriggerType.HeroWillAttack or SkillTriggerType.HeroDidAttack ? Battle.TeamHeroes[0] : Battle.CurrentWave!.Enemies[0],
            };
            if (skill.TryTrigger(context)) return true;
        }
        return false;
    }

    // --- Results

    /// <param name="Gems">The gems on the board, as text.</param>
    /// <param name="GemStatuses">The gems that have one, as text.</param>
    private sealed record BattleSnapshot(
        double Team, double Shield, double Enemies, int Turns, long Knockouts, double Charge,
        string Gems, string GemStatuses, int TileStatuses, int EnemySkills);

    private BattleSnapshot Look()
    {
        var (enemies, gems) = (Battle.CurrentWave!.Enemies, Battle.MatchBoard.Gems().ToList());
        return new(Battle.CurrentTeamHealthPoints, Battle.CurrentTeamShieldPoints, enemies.Sum(enemy => enemy.CurrentHealthPoints),
            enemies.Sum(enemy => enemy.TurnsUntilAttack),
            Battle.TeamHeroes.Sum(hero => hero.TurnKnockout), Battle.TeamHeroes.Sum(hero => hero.Skills.Sum(skill => skill.CurrentCharge)),
            string.Join(' ', gems.Select(gem => gem.InstanceId + gem.GemType.GemTypeId)),
            string.Join(' ', gems.Where(gem => gem.Status is not null).Select(gem => gem.InstanceId)),
            Battle.MatchBoard.BoardStatus.Cast<BattleTileStatus?>().Count(status => status is not null), Battle.GetActiveEnemySkills().Count);
    }

    /// <summary>Returns the effects that changed nothing, including those of skills that this one created.</summary>
    private IEnumerable<string> FindIdleEffects(AbstractSkill skill, BattleSnapshot before, BattleSnapshot after, HashSet<string> seen)
    {
        if (!seen.Add(skill.SkillId)) yield break;
        foreach (var effect in skill.SkillDesc.SkillEffects!)
        {
            if (effect.Type is not (NewSkill or SubSkill))
            {
                if (!HasWorked(skill, effect, before, after)) yield return $"{effect.Type} changes nothing in battle";
                continue;
            }
            foreach (var id in effect.Skillids!)
            {
                var subSkill = Everything().Where(other => other.SkillId == id).OrderByDescending(other => other.Activated).FirstOrDefault();
                if (subSkill is not { Activated: true }) yield return $"{effect.Type} sets off no {id}";
                else
                    foreach (var problem in FindIdleEffects(subSkill, before, after, seen)) yield return $"{id}: {problem}";
            }
        }
    }

    private IEnumerable<AbstractSkill> Everything() =>
        Battle.MissionHeroes.Concat(Battle.TeamGambits).SelectMany(hero => hero.Skills)
            .Concat(Battle.CurrentWave!.Enemies.Append(Battle.MissionProxyEnemy).SelectMany(enemy => enemy.Skills));

    private bool HasWorked(AbstractSkill skill, SkillEffect effect, BattleSnapshot before, BattleSnapshot after)
    {
        var (heroes, enemies) = (Battle.TeamHeroes, Battle.CurrentWave!.Enemies);
        switch (SkillEffectTable.Find(effect.Type)?.Change)
        {
            case EffectChange.OpponentHealth: return skill is BattleHeroSkill ? after.Enemies < before.Enemies : after.Team < before.Team;
            case EffectChange.TeamHealth: return after.Team > before.Team;
            case EffectChange.EnemyHealth: return after.Enemies > before.Enemies;
            case EffectChange.Shield: return after.Shield > before.Shield;
            case EffectChange.EnemyTurns: return after.Turns != before.Turns;
            case EffectChange.Knockouts: return after.Knockouts != before.Knockouts;
            case EffectChange.Charge: return after.Charge < before.Charge;
            case EffectChange.Gems: return after.Gems != before.Gems;
            case EffectChange.GemStatuses: return after.GemStatuses != before.GemStatuses;
            case EffectChange.TileStatuses: return after.TileStatuses > before.TileStatuses;
            case EffectChange.Cooldown: return skill.Cooldown > 0;
            case EffectChange.Currency: return Battle.HasToken(effect.Currency);
            case EffectChange.Active: return skill.Activated;
            case EffectChange.Variable: return skill is not BattleHeroSkill hero || hero.Owner.GetVar(effect.ExprVar!) != 0;

            case EffectChange.Protection when skill is BattleHeroSkill cover:
                var damage = Struck;
                using (_data.SharedExpressionContext.Push(skill)) cover.MitigateDamage(ref damage, enemies[0]);
                return damage < Struck;
            case EffectChange.AttackBonus when skill is BattleHeroSkill boost:
                return heroes.Exists(hero => Enum.GetValues<BuffAttackType>()
                    .Any(type => boost.GetAttackPercent(hero, enemies[0], type) != 1 || boost.GetAttackFlat(hero, enemies[0], type) != 0));
            case EffectChange.HealthModifier: return HasModifier(HeroStat.HP);
            case EffectChange.RecoveryModifier: return HasModifier(HeroStat.RCV);
            case EffectChange.HeroStat: return HasModifier(effect.HeroStat);
            case EffectChange.EnemyStat when effect.EnemyStat == EnemyStat.ATK:
                return enemies.Exists(enemy => enemy.AttackPoints != enemy.UnmodifiedStatDouble(EnemyStat.ATK));
            case EffectChange.Resistance: return heroes.Exists(hero => hero.Resistance != 1) || enemies.Exists(enemy => enemy.Resistance != 1);
            default: return true;
        }

        bool HasModifier(HeroStat stat) => heroes.Exists(hero => hero.GetMods(stat).Exists(modifier => modifier.Owner == skill));
    }
}
