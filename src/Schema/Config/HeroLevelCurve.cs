namespace QV.Config;

public partial class HeroLevelCurve
{
    /// <summary>Converts experience to levels. Returns the new level and the remaining experience, which is 0 at the last level.</summary>
    internal static (int Xp, int Level) Climb(List<HeroLevelCurve> curve, int level, int xp)
    {
        var last = curve.Count - 1;
        for (; level < last; level++)
        {
            if (xp < curve[level + 1].Xp) return (xp, level);
            xp -= curve[level + 1].Xp;
        }
        return (0, level);
    }
}
