using QV.Config;

namespace QV.Tests;

public class SkillLifeTests
{
    private readonly TestBattle _test = new();

    /// <summary>Starts a battle between a hero and an enemy with these skills. The hero's first skill is the active one.</summary>
    private BattleHeroSkill Begin(string[] heroSkills, params string[] enemySkills)
    {
        _test.AddHero("hero", skills: heroSkills);
        _test.AddEnemy("foe", skills: enemySkills);
        _test.EnterWave();
        return _test.Hero.ActiveSkill!;
    }

    private SkillTriggerContext On(SkillTriggerType kind) => new(kind, _test.Battle.Formulas);

    private static string Queue(AbstractSkill skill)
    {
        var queue = string.Join(' ',
            skill.GetBattleActivations().Select(mechanic => mechanic.Effect.Type == SkillEffectType.Event ? mechanic.Effect.Event : $"{mechanic.Effect.Type}"));
        skill.ClearBattleActivations();
        skill.ActivationResponse = false;
        return queue;
    }

    [Fact]
    public void A_charged_skill_fires_and_works_for_its_turns()
    {
        _test.AddSkill("cast", "HeroTap, ChargePercentGreaterEqual(1)", "Damage(10)", "ActiveTurns(2)", "BattleIcon(pictures/icons/status/shield)",
            "HealPlayer(5, turns=1)");
        _test.Data.Settings.ActiveSkillsAreMultiproc = false;
        var skill = Begin(["cast"]);
        Assert.False(skill.TryTrigger(On(SkillTriggerType.HeroTap)));
        skill.SetCharge(1);
        Assert.True(skill.IsReady);
        Assert.True(skill.TryTrigger(On(SkillTriggerType.HeroTap)));
        Assert.Equal((true, 0, "Activate Damage BattleIcon HealPlayer"), (skill.Activated, skill.CurrentCharge, Queue(skill)));

        Assert.False(skill.TurnEnd());
        Assert.Equal((1, 1), (skill.ActiveTurns, skill.TurnsRemaining));
        // The icon shows already, and the heal lasted one turn.
        Assert.False(skill.TryTrigger(On(SkillTriggerType.TurnBegin)));
        Assert.Equal("TurnBegin Damage", Queue(skill));

        Assert.True(skill.TurnEnd());
        Assert.Equal((false, "Deactivate"), (skill.Activated, Queue(skill)));
    }

    [Fact]
    public void Owners_of_the_same_skill_have_separate_durations_and_random_rolls()
    {
        _test.AddSkill("cast", "HeroTap", "ActiveTurns(9)", "Damage(1, turns=ATK / 50)");
        _test.AddHero("strong", attack: 200, skills: "cast");
        _test.AddHero("weak", attack: 50, skills: "cast");
        _test.AddEnemy("foe");
        var skills = _test.Battle.TeamHeroes.ConvertAll(hero => hero.ActiveSkill!);
        var blow = skills[0].Skill.SkillEffects![1];
        foreach (var skill in skills) skill.TryTrigger(On(SkillTriggerType.HeroTap));
        Assert.Equal([4, 1], skills.Select(skill => skill.StaticTurns(blow)));
        Assert.NotEqual(skills[0].RandomRoll(blow), skills[1].RandomRoll(blow));
    }

    [Theory]
    [InlineData(AffinityID.Any, AffinityID.Fire, 0.3)]
    [InlineData(AffinityID.Any, AffinityID.Water, 0)]
    [InlineData(AffinityID.Water, AffinityID.Water, 0.3)]
    [InlineData(AffinityID.Water, AffinityID.Fire, 0)]
    public void Matches_of_its_affinity_charge_a_skill(AffinityID chargedBy, AffinityID matched, double charge)
    {
        _test.AddSkill("cast", "HeroTap, ChargePercentGreaterEqual(1)").ChargeAffinityId = chargedBy;
        _test.Data.Skills["cast"].Initializers = [QV.Content.Shorthand.Effect("SetHeroStat(CPG, value=0.1)")];
        var skill = Begin(["cast"]);
        Assert.True(skill.Initialize());
        var board = new MatchBoard(_test.Battle.BoardConfig);
        for (var x = 0; x < 3; x++) board.PlaceBoardGem(board.CreateBoardGem(matched), new(x, 0));
        Assert.Equal(charge > 0, skill.Charge(new MatchGroup(board, matched, BitField128.MaskRow(board.NumCols, 0, 0, 3))));
        Assert.Equal((charge, charge), (Math.Round(skill.CurrentCharge, 9), Math.Round(skill.ChargeIncrease, 9)));
    }

    [Fact]
    public void A_skill_that_is_tapped_without_a_charge_is_always_full()
    {
        _test.AddSkill("cast", "HeroTap");
        var skill = Begin(["cast"]);
        Assert.Equal((true, 1, 0, false), (skill.AnonymousCharge, skill.CurrentCharge, skill.ChargeIncrease, skill.IsReset));
        Assert.True(skill.Discharge(0.5f));
        Assert.Equal(1, skill.CurrentCharge);
    }

    [Fact]
    public void Only_one_exclusive_skill_of_a_type_can_be_active()
    {
        _test.AddSkill("one", "TurnBegin", "Status(x)", "ActiveTurns(3)").Types = ["shield"];
        _test.AddSkill("two", "TurnBegin", "Status(x)", "ActiveTurns(3)").Types = ["shield", "heal"];
        _test.Data.Skills["two"].Exclusive = true;
        Begin(["none", "one", "two"]);
        var (one, two) = (_test.Hero.Skills[^2], _test.Hero.Skills[^1]);
        one.TryTrigger(On(SkillTriggerType.TurnBegin));
        Assert.False(two.TryTrigger(On(SkillTriggerType.TurnBegin)));
        one.Reset();
        Assert.True(two.TryTrigger(On(SkillTriggerType.TurnBegin)));
    }

    // --- Created skills

    [Fact]
    public void Sub_skills_belong_to_the_skill_that_created_them_and_end_with_it()
    {
        _test.AddSkill("sow", "HeroTap", "SubSkill(itch, vsEnemies=5, power=7)", "ActiveTurns(2)");
        _test.AddSkill("itch", "OnInstance", "Damage(POW)", "ActiveTurns(2)");
        _test.AddEnemy("other");
        var skill = Begin(["sow"]);
        skill.TryTrigger(On(SkillTriggerType.HeroTap));
        var subSkills = skill.CreateSubSkills(skill.Skill.SkillEffects![0]);
        Assert.Equal([7, 7], subSkills.Select(child => child.Power));
        Assert.Equal(_test.Battle.Waves[0].Enemies.ToHashSet(), subSkills.Select(child => child.EnemyTarget!).ToHashSet());
        Assert.All(subSkills, child =>
            Assert.True(child.Parent == skill && _test.Hero.Skills.Contains(child) && child.TryTrigger(On(SkillTriggerType.OnInstance))));

        // When an enemy dies, the skill that is bound to it ends. The others go on.
        subSkills[0].EnemyTarget!.CurrentHealthPoints = 0;
        Assert.Equal([true, false], subSkills.Select(child => child.TurnEnd()));
        skill.Reset();
        Assert.All(subSkills, child => Assert.False(child.Activated));
    }

    [Fact]
    public void Skill_instances_are_independent_and_created_once()
    {
        _test.AddSkill("start", "HeroTap", "NewSkill(cheer, vsHeroes=2, duration=3)");
        _test.AddSkill("cheer", "OnInstance", "HealPlayer(1)");
        _test.AddHero("a");
        _test.AddHero("b");
        var skill = Begin(["none", "start"]);
        var start = _test.Battle.TeamHeroes[2].Skills.Single(skill => skill.SkillId == "start");
        var subSkills = start.CreateSubSkills(start.Skill.SkillEffects![0]);
        Assert.Equal(2, subSkills.Select(instance => instance.HeroTarget).Distinct().Count());
        Assert.All(subSkills, instance => Assert.Equal((true, null, 3), (instance.IsInstance, instance.Parent, instance.EffectiveTurns)));
        Assert.Equal(subSkills, _test.Battle.MissionProxyHero.Skills);
        Assert.True(subSkills[0].TryTrigger(On(SkillTriggerType.OnInstance)));
        subSkills[0].Reset();
        Assert.Equal([subSkills[1]], _test.Battle.MissionProxyHero.Skills);
        Assert.False(subSkills[0].TryTrigger(On(SkillTriggerType.OnInstance)));
    }

    [Fact]
    public void A_skill_that_is_bound_hands_its_target_on_to_all_its_sub_skills()
    {
        _test.AddSkill("sow", "HeroTap", "SubSkill(itch, vsHeroes=3)");
        _test.AddSkill("itch", "OnInstance", "HealPlayer(1)");
        var skill = Begin(["sow"]);
        skill.SetHeroTarget(_test.Hero);
        skill.HasHeroTarget = true;
        Assert.Equal([_test.Hero, _test.Hero, _test.Hero], skill.CreateSubSkills(skill.Skill.SkillEffects![0]).Select(child => child.HeroTarget));
    }

    [Fact]
    public void Circular_skill_references_are_followed_once()
    {
        _test.AddSkill("a", "HeroTap", "Damage(1)", "SubSkill(b)", "SubSkill(a)", "HealPlayer(1)");
        _test.AddSkill("b", "OnInstance", "Shuffle", "NewSkill(a)");
        var skill = Begin(["a"]);
        var visited = new List<SkillEffectType>();
        skill.TraverseSkillGraph((_, effect) => visited.Add(effect.Type));
        Assert.Equal([SkillEffectType.Damage, SkillEffectType.Shuffle, SkillEffectType.HealPlayer], visited);
    }

    // --- Enemies

    [Fact]
    public void An_active_enemy_skill_reacts_to_events_of_its_owner()
    {
        _test.AddEnemySkill("sting", "SelfAttack", "Damage(ATK)", "ActiveTurns(3)");
        Begin(["none"], "sting");
        var skill = (BattleEnemySkill)_test.Enemy.Skills[0];
        Assert.True(skill.TryTrigger(On(SkillTriggerType.EnemyAttack)));
        Assert.Equal("Activate Damage", Queue(skill));
        skill.TurnEnd();
        Queue(skill);
        Assert.False(skill.TryTrigger(On(SkillTriggerType.EnemyAttack)));
        Assert.False(skill.TryTrigger(new((int)EnemySkillTriggerType.SelfDeath, _test.Battle.Formulas)));
        Assert.Equal("EnemyAttack Death", Queue(skill));
        // The wave is over.
        Assert.True(skill.TryTrigger(new(SkillTriggerType.TurnEnd, _test.Battle.Formulas) { Value = 1 }));
        Assert.False(skill.Activated);
    }

    [Fact]
    public void Enemy_skills_reduce_the_damage_of_heroes()
    {
        _test.AddEnemySkill("shell", "Always", "DefensePercent(0.5)", "DefensePercent(0.8)", "DefenseFlat(7)", "Event(shell)");
        Begin(["none"], "shell");
        var skill = (BattleEnemySkill)_test.Enemy.Skills[0];
        Assert.Equal((0.4f, 7), (skill.GetDefensePercent(_test.Hero, _test.Enemy), skill.GetDefenseFlat(_test.Hero, _test.Enemy)));
        skill.Skill.SkillEffects!.RemoveAt(3);
        Assert.Equal((1, 0), (skill.GetDefensePercent(_test.Hero, _test.Enemy), skill.GetDefenseFlat(_test.Hero, _test.Enemy)));
    }

    // --- Effects of active skills

    [Fact]
    public void Bonuses_apply_to_their_kind_of_attack_and_their_targets()
    {
        _test.AddSkill("boost", "Always", "BaseTeamPercent(1.5)", "BaseTeamPercent(2)", "BaseSelfFlat(30)", "TeamUpTeamFlat(5)", "IgnoreDefensePercent(0.25)");
        _test.AddHero("other");
        Begin(["none", "boost"]);
        var (other, hero, skill) = (_test.Battle.TeamHeroes[0], _test.Battle.TeamHeroes[1], _test.Battle.TeamHeroes[1].Skills[^1]);
        Assert.Equal((3, 1),
            (skill.GetAttackPercent(other, _test.Enemy, BuffAttackType.Base), skill.GetAttackPercent(other, _test.Enemy, BuffAttackType.Critical)));
        Assert.Equal((30, 0, 5), (skill.GetAttackFlat(hero, _test.Enemy, BuffAttackType.Base), skill.GetAttackFlat(other, _test.Enemy, BuffAttackType.Base),
            skill.GetAttackFlat(other, _test.Enemy, BuffAttackType.TeamUp)));
        Assert.Equal(0.75f, skill.GetIgnorePercent(hero, _test.Enemy));
        _test.Enemy.CurrentHealthPoints = 0;
        Assert.Equal(1, skill.GetAttackPercent(other, _test.Enemy, BuffAttackType.Base));
    }

    [Theory]
    [InlineData(10, 8)]
    [InlineData(14, 10)]
    public void Covers_take_a_share_of_the_damage_and_round_to_even(double damage, double left)
    {
        _test.AddSkill("cover", "Always", "DefensePercent(0.25)");
        Begin(["none", "cover"]);
        _test.Hero.Skills[^1].MitigateDamage(ref damage, _test.Enemy);
        Assert.Equal(left, damage);
    }

    [Fact]
    public void A_heros_shield_reaches_the_battle_once_for_each_activation()
    {
        _test.AddSkill("shield", "TurnBegin", "DefenseFlat(100)", "ActiveTurns(3)");
        Begin(["none", "shield"]);
        var skill = _test.Hero.Skills[^1];
        skill.TryTrigger(On(SkillTriggerType.TurnBegin));
        Assert.Equal("Activate DefenseFlat", Queue(skill));
        skill.TurnEnd();
        skill.TryTrigger(On(SkillTriggerType.TurnBegin));
        Assert.Equal("TurnBegin", Queue(skill));
    }
}
