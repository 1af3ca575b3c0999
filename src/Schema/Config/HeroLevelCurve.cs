namespace QV.Config;

public partial class HeroLevelCurve
{
    /// <summary>How far experience leads from a level, and what is left of it there. At the last level nothing is left.</summary>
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
