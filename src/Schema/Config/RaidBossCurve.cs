namespace QV.Config;

public partial class RaidBossCurve
{
    /// <summary>Returns the multiplier for a level, counted from 0. Higher levels than the curve has take its last row.</summary>
    public static double MultiplierAt(Data data, string curveId, int level)
    {
        var rows = data.RaidBossCurves[curveId];
        return rows[Math.Min(level, rows.Count - 1)].Multiplier;
    }
}
