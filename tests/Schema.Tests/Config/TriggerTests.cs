using QV;
using QV.Config;
using static QV.Config.SkillTriggerType;

namespace Vantorial.Schema.Tests;

public class TriggerTests
{
    private readonly SmallCast _cast = new();

    public static TheoryData<SkillTrigger, bool> States => new()
    {
        { new(ChargePercentGreaterEqual) { Value = 1 }, false },
        { new(ChargePercentGreaterEqual) { Value = 0.9 }, true },
        { new(TurnCountLess) { Value = 3 }, false },
        { new(TurnCountGreaterEqual) { Value = 3 }, true },
        { new(HealthPercentLess) { Value = 0.5 }, true },
        { new(HealthPercentLess) { Value = 0.4 }, false },
        { new(EnemyCountLess) { Value = 2 }, false },
        { new(Leadership) { Toggle = false }, true },
        { new(SkillTriggerType.Mission) { Mission = "rain" }, true },
        { new(SkillTriggerType.Mission) { Mission = "sun" }, false },
        { new(IfStatus) { Condition = "wet", Value = 2 }, true },
        { new(IfStatus) { Condition = "-wet", Value = 2 }, false },
        { new(IfStatus) { Condition = "-wet", Value = 2, Toggle = false }, true },
        { new(IfStatus), false },
        { new(GemCount) { Compare = ComparisonType.gt, Threshold = Constant(7.5) }, false },
        { new(GemCount) { Compare = ComparisonType.gte, Threshold = Constant(8) }, true },
        { new(OnCompare) { Operands = [Constant(1), Constant(2)] }, false },
        { new(OnCompare) { Operands = [Constant(1), Constant(2)], Compare = ComparisonType.lt }, true },
        { new(OnCompare) { Operands = [Constant(1)] }, false },
        { new(IsLeader), false },
        { new(IsLeader) { Toggle = false }, true },
        { new(CurrenciesBalance) { Toggle = false }, false },
        { new(SkillTriggerType.Random) { Value = 1 }, true },
        { new(SkillTriggerType.Random) { Value = -1 }, false },
    };

    public static TheoryData<SkillTrigger, bool> Events => new()
    {
        { new(TurnEnd), false },
        { new(Match), true },
        { new(Match) { Affinity = AffinityID.Fire, Value = 4 }, true },
        { new(Match) { Affinity = AffinityID.Water }, false },
        { new(Match) { Value = 5 }, false },
    };

    [Theory]
    [MemberData(nameof(States))]
    [MemberData(nameof(Events))]
    public void A_match_of_four_fire_gems_triggers_matching_skills(SkillTrigger trigger, bool setsOff) =>
        Assert.Equal(setsOff, Evaluate(new(Match, _cast.Data.SharedExpressionContext) { Affinity = AffinityID.Fire, LastGemCount = 4 }, trigger));

    [Theory]
    [InlineData(PlayerDamaged, 0, 10, true)]
    [InlineData(PlayerDamaged, 10, 10, false)]
    [InlineData(PlayerDamaged, -1, 10, false)]
    [InlineData(EnemyDamaged, -0.5, 10, false)]
    [InlineData(PlayerHeal, 99, 0, true)]
    [InlineData(PlayerHeal, -1, 0, false)]
    public void Damage_triggers_start_at_a_threshold(SkillTriggerType type, double threshold, double damage, bool setsOff) =>
        Assert.Equal(setsOff, Evaluate(new(type, _cast.Data.SharedExpressionContext) { LastDamage = damage }, new SkillTrigger(type) { Value = threshold }));

    [Fact]
    public void All_triggers_are_required_and_no_triggers_count_as_true()
    {
        var happening = new SkillTriggerContext(TurnEnd, _cast.Data.SharedExpressionContext);
        Assert.True(Evaluate(happening));
        Assert.False(Evaluate(happening, new(TurnBegin), new(TurnEnd)));
        Assert.True(Evaluate(new(OnInstance, _cast.Data.SharedExpressionContext), new(TurnBegin) { OnInstance = true }, new(TurnEnd) { OnInstance = true }));
    }

    [Fact]
    public void Random_triggers_are_checked_last()
    {
        var happening = new SkillTriggerContext(TurnEnd, _cast.Data.SharedExpressionContext);
        _cast.Data.SharedExpressionContext.Random = new Random(1);
        var wins = Enumerable.Range(0, 1000).Count(_ => Evaluate(happening, new SkillTrigger(SkillTriggerType.Random) { Value = 0.25 }));
        Assert.InRange(wins, 200, 300);
    }

    private bool Evaluate(SkillTriggerContext happening, params SkillTrigger[] triggers)
    {
        var skill = _cast.AddSkill("skill");
        skill.SkillTriggers = [.. triggers];
        _cast.Data.Missions["rain"] = _cast.Data.Missions["sun"] = new() { MissionId = "rain", ParentType = MissionParentType.Practice };
        _cast.Start();
        return skill.Evaluate(new Somebody(), happening);
    }

    private static Expression Constant(double value) => new([new(ExprOp.Constant) { Constant = value }]);

    /// <summary>Almost charged, in the third turn, with a "wet" status, eight gems and two enemies.</summary>
    private sealed class Somebody : ITriggeredSkill
    {
        public bool IsHeroSkill => true;
        public float ChargePercent => 0.9f;
        public int TurnCount => 3;
        public float HealthPercent => 0.4f;
        public int LivingEnemyCount => 2;
        public string MissionId => "rain";
        public bool OwnerLeads => true;
        public bool TargetIsLeader => false;
        public bool TargetIsHelper => false;
        public bool TargetIsOwner => true;
        public bool TargetCanActivate => true;
        public bool FindsTarget => true;
        public bool LaidEgg => true;
        public AffinityID GetSkillAffinity(AffinityID affinity) => affinity;
        public bool ReachesAnybody() => true;
        public bool HeroExists(ISkillTrigger trigger) => true;
        public bool EnemyExists(ISkillTrigger trigger) => true;
        public bool HasActive(SkillTriggerType kind, string name, bool fewer, int count, bool onTargetAlone) => name == "wet" && count <= 2 != fewer;
        public int? CountGems(int rank, AffinityID affinity, string egg, bool ofThisSkill) => 8;
        public bool DidCollapse(int count, AffinityID affinity, int rank) => false;
        public bool HasAnyToken(string? currency, List<string>? currencies) => false;
        public bool HasAnyCurrencies(List<string>? currencies, ComparisonType compare, double amount) => true;
        public bool IsAbout(SkillTriggerType kind, SkillTriggerContext happening) => true;
        public bool HeardOf(bool heroSkill, string? skillType, bool onTargetAlone) => false;
    }
}
