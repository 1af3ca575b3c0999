namespace QV.Content;

/// <summary>One mission on the journey of a simulated player, and what the player has after it.</summary>
/// <param name="Rate">The share of victories at the first attempt.</param>
/// <param name="Defeats">How often the player loses until the first victory, on average.</param>
internal sealed record JourneyStop(string Mission, string Region, int Level, int Strength, double Rate, double Defeats)
{
    /// <summary>The player's team, with each of the helpers.</summary>
    public required IReadOnlyList<SimulatedTeam> Teams { get; init; }

    /// <summary>The intended share of victories at the first attempt.</summary>
    public required (double Least, double Most) Goal { get; init; }

    public double Turns { get; init; }
    public double TeamLevel { get; init; }
    public int Rank { get; init; }
    public long Gold { get; init; }
    public long Gems { get; init; }
    public long Cordials { get; init; }
    public double Hours { get; init; }

    /// <summary>Counted from 1.</summary>
    public int Day { get; init; }

    /// <summary>All that was spent so far.</summary>
    public double Stamina { get; init; }

    /// <summary>The enemy that defeated most teams, or empty.</summary>
    public string LostTo { get; init; } = "";

    public IReadOnlyList<string> Bought { get; init; } = [];

    public string Verdict => Judge(Rate);

    public string Judge(double rate) => rate < Goal.Least ? "too hard" : rate > Goal.Most ? "too easy" : "";
}
