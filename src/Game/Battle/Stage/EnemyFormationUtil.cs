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

    public static int ComparePositionLeftToRight(EnemyFormationSlot a, EnemyFormationSlot b) => a.PositionAngle.X.CompareTo(b.PositionAngle.X);
}
