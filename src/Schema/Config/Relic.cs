namespace QV.Config;

public partial class Relic
{
    public double StatAtLevel(int baseValue, double growthValue, int level) => level * growthValue + baseValue;

    public long StatAtLevelFloorInt(int baseValue, double growthValue, int level) =>
        Math.Max(0, (long)Math.Floor(StatAtLevel(baseValue, growthValue, level)));

    public int FeedXpAtLevel(int level) => (int)StatAtLevelFloorInt(FeedXpBase, FeedXpGrowth, level);

    public long PowerAtLevel(int level) => StatAtLevelFloorInt(PowerBase, PowerGrowth, level);

    public int SellAtLevel(int level) => (int)StatAtLevelFloorInt(SellBase, SellGrowth, level);
}
