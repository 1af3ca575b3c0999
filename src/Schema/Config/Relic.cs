namespace QV.Config;

public partial class Relic : IConfigSetup, IGear
{
    /// <summary>Stands in for the kind of an owned relic that this configuration doesn't know.</summary>
    public static readonly Relic NullRelic = new();

    /// <summary>Relics learn by the same tables as heroes.</summary>
    public List<HeroLevelCurve> LevelCurve { get; private set; } = [];

    public Skill[] Skills { get; private set; } = [];

    /// <summary>What it does for those who defend the guild.</summary>
    public EnemySkill[] DefenderSkills { get; private set; } = [];

    public GearTarget? GearTarget { get; private set; }
    public GearSituation? GearSituation { get; private set; }

    public void Setup(Data data)
    {
        LevelCurve = Data.Link(data.HeroLevelCurves, LevelCurveId) ?? [];
        Skills = data.Skills.All(SkillIds);
        DefenderSkills = data.EnemySkills.All(DefenderSkillIds);
        GearTarget = Data.Link(data.GearTargets, GearTargetId);
        GearSituation = Data.Link(data.GearSituations, GearSituationId);
    }

    /// <summary>A level beyond the curve counts as its end.</summary>
    public HeroLevelCurve LevelCurveAt(int level) => Data.At(LevelCurve, level);

    public int XpRequired(int level) => LevelCurveAt(level).Xp;

    public double StatAtLevel(int baseValue, double growthValue, int level) => level * growthValue + baseValue;

    public long StatAtLevelFloorInt(int baseValue, double growthValue, int level) =>
        Math.Max(0, (long)Math.Floor(StatAtLevel(baseValue, growthValue, level)));

    public int FeedXpAtLevel(int level) => (int)StatAtLevelFloorInt(FeedXpBase, FeedXpGrowth, level);

    public long PowerAtLevel(int level) => StatAtLevelFloorInt(PowerBase, PowerGrowth, level);

    public int SellAtLevel(int level) => (int)StatAtLevelFloorInt(SellBase, SellGrowth, level);
}
