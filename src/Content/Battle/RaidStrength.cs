namespace QV.Content;

/// <summary>
/// The usual strength of raid bosses by level, counted from 0. A team of that level needs about eight battles alone. The values between two
/// levels are interpolated; <c>RaidStrengthTests</c> measures them.
/// </summary>
internal static class RaidStrength
{
    private static readonly (int Level, double Attack, double Health)[] Points =
    [
        (0, 1_100, 60_000), (4, 1_450, 100_000), (9, 1_950, 170_000), (19, 2_900, 305_000), (39, 4_750, 580_000), (49, 6_500, 1_100_000),
            (59, 8_000, 1_650_000), (69, 9_950, 2_650_000), (109, 15_000, 5_500_000),
    ];

    /// <summary>The level from which teams outlast a clock, the one at which that counts most, and what they then lack in damage.</summary>
    private const double FirstEnduringLevel = 39, MostEnduringLevel = 59, LostDamage = 0.28;

    public static double AttackAt(int level) => At(level, static point => point.Attack);

    public static double HealthAt(int level) => At(level, static point => point.Health);

    /// <summary>The health of bosses whose battles have a clock. It ends the battles of strong teams, which would otherwise last longer.</summary>
    public static double TimedHealthAt(int level) =>
        Math.Round(HealthAt(level) * (1 - LostDamage * Math.Clamp((level - FirstEnduringLevel) / (MostEnduringLevel - FirstEnduringLevel), 0, 1)));

    private static double At(int level, Func<(int Level, double Attack, double Health), double> value)
    {
        var upper = Math.Clamp(Array.FindIndex(Points, point => point.Level >= level), 1, Points.Length - 1);
        var (from, to) = (Points[upper - 1], Points[upper]);
        return Math.Round(value(from) + (value(to) - value(from)) * (level - from.Level) / (to.Level - from.Level));
    }
}
