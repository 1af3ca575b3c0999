using QV.Config;

namespace QV;

/// <summary>Calculates the positions of enemy formations, and the order in which enemies enter.</summary>
public static class EnemyFormationUtil
{
    /// <summary>Units for one step of the configuration.</summary>
    private const float Step = 30;

    public static EnemyFormationSlot[] GetSlots(IReadOnlyList<EnemyFormation> formation) =>
        [.. formation.Select(entry => new EnemyFormationSlot(new((float)entry.PositionX * Step, 0, (float)entry.PositionZ * Step, (float)entry.AngleY)))];

    /// <summary>The back row first, and each row from left to right.</summary>
    public static int[] IndexesOrderedLeftRightBackFront(IReadOnlyList<EnemyFormationSlot> slots) =>
        [.. Enumerable.Range(0, slots.Count).OrderBy(i => slots[i], Comparer<EnemyFormationSlot>.Create(CompareBackFrontLeftRight))];

    public static int CompareBackFrontLeftRight(EnemyFormationSlot a, EnemyFormationSlot b) =>
        b.PositionAngle.Z.CompareTo(a.PositionAngle.Z) is not 0 and var depth ? depth : ComparePositionLeftToRight(a, b);

    /// <summary>Returns the first of several points that lie at equal distances around a centre.</summary>
    /// <param name="range">The distance between two points is the range times the spacing.</param>
    public static float ComputeBeginPoint(float center, float range, float spacing, int count)
    {
        var distance = range * spacing;
        return count % 2 == 1 ? center - distance * Math.Max(0, (count - 1) / 2) : center - (distance / 2 + distance * Math.Max(0, count / 2 - 1));
    }

    /// <param name="angleRange">The angle in degrees between enemies at the points -1 and 1.</param>
    public static float ComputeFacingAngle(float angleRange, float point) => angleRange * 0.5f * point;

    public static int ComparePositionLeftToRight(EnemyFormationSlot a, EnemyFormationSlot b) => a.PositionAngle.X.CompareTo(b.PositionAngle.X);
}
