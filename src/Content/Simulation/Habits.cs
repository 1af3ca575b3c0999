namespace QV.Content;

/// <summary>A kind of player: how well and how long they play, and what they do with their earnings.</summary>
internal sealed record Habits(string Name, SimulatedPlayer Skill)
{
    public int MinutesPerDay { get; init; } = 60;

    /// <summary>What the player buys for money.</summary>
    public int GemsPerDay { get; init; }

    /// <summary>The player powers up heroes only for missions that are won less often than this: 1 for always, 0 for never.</summary>
    public double PowersUpBelow { get; init; } = 1;

    public static readonly Habits[] All =
    [
        new("never powers up", SimulatedPlayer.Average) { PowersUpBelow = 0 },
        new("careless", new(0.25, 2)) { PowersUpBelow = 0.5 },
        new("average", SimulatedPlayer.Average),
        new("careful", new(0.8, 3)),
        new("15 minutes a day", SimulatedPlayer.Average) { MinutesPerDay = 15 },
        new("3 hours a day", SimulatedPlayer.Average) { MinutesPerDay = 180 },
        new("buys 60 gems a day", SimulatedPlayer.Average) { GemsPerDay = 60 },
    ];
}
