namespace QV.Config;

/// <summary>Levels count from 0, and so do awakenings.</summary>
public partial class Hero : IConfigSetupKey
{
    public List<HeroLevelCurve> LevelCurve { get; private set; } = [];
    public List<AwakeningCurve> AwakeningCurves { get; private set; } = [];
    public HeroPvpType? HeroPvpType { get; private set; }

    public int LevelMax => LevelCurve.Count - 1;

    public void Setup(Data data, string key)
    {
        HeroId = key;
        LevelCurve = Data.Link(data.HeroLevelCurves, HeroLevelCurveId) ?? [];
        AwakeningCurves = Data.Link(data.AwakeningCurves, AwakeningCurveId) ?? [];
        HeroPvpType = Data.Link(data.HeroPvpTypes, HeroPvpTypeId);
    }

    /// <summary>A level beyond the curve counts as its end.</summary>
    public HeroLevelCurve HeroLevelCurveAt(int level) => Data.At(LevelCurve, level);

    /// <summary>From the level before.</summary>
    public int XpRequired(int toLevel) => HeroLevelCurveAt(toLevel).Xp;

    public long AttackAtLevel(int level, int awakeningLevel) => StatAtLevelFloorInt(AttackBase, AttackGrowth, level, awakeningLevel);

    public long HealthAtLevel(int level, int awakeningLevel) => StatAtLevelFloorInt(HealthBase, HealthGrowth, level, awakeningLevel);

    public long RecoveryAtLevel(int level, int awakeningLevel) => StatAtLevelFloorInt(RecoveryBase, RecoveryGrowth, level, awakeningLevel);

    public int FeedXpAtLevel(int level) => (int)StatAtLevelFloorInt(FeedXpBase, FeedXpGrowth, level, 0);

    public int AffinityXpAtLevel(int level) => (int)StatAtLevelFloorInt(AffinityXpBase, AffinityXpGrowth, level, 0);

    public int SellAtLevel(int level) => (int)StatAtLevelFloorInt(SellBase, SellGrowth, level, 0);

    public double StatAtLevel(int baseValue, double growthValue, int level, int awakeningLevel)
    {
        var stat = level * growthValue + baseValue;
        return awakeningLevel < 1 ? stat : stat * (AwakeningCurves[awakeningLevel - 1].StatMultiplier + 1);
    }

    public long StatAtLevelFloorInt(int baseValue, double growthValue, int level, int awakeningLevel) =>
        Math.Max(0, (long)Math.Floor(StatAtLevel(baseValue, growthValue, level, awakeningLevel)));
}
