namespace QV.Content;

/// <summary>One battle to simulate. Equal trials have equal results.</summary>
/// <param name="LevelShift">Added to the levels of all enemies.</param>
internal sealed record Trial(string MissionId, SimulatedTeam Team, int Seed, int LevelShift = 0);

/// <param name="Enemy">The enemy that dealt the most damage; empty after a victory.</param>
/// <param name="Damage">The damage of each hero, by configuration id.</param>
/// <param name="Healing">The healing of each hero, by its skills and by its share in that of hearts.</param>
internal sealed record TrialResult(
    bool IsWon, int Turns, string Enemy, IReadOnlyDictionary<string, double> Damage, IReadOnlyDictionary<string, double> Healing);
