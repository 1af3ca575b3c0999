namespace QV.Content;

/// <param name="Id">The id of its configuration.</param>
/// <param name="Level">Counted from 1.</param>
internal readonly record struct SimulatedHero(string Id, int Level);

/// <summary>What a player takes to a simulated battle.</summary>
/// <param name="Heroes">The first one is the leader.</param>
internal sealed record SimulatedTeam(IReadOnlyList<SimulatedHero> Heroes)
{
    /// <summary>Relics and gambits, at the level of the heroes.</summary>
    public IReadOnlyList<string> Relics { get; init; } = [];

    public int RelicLevel { get; init; } = 1;

    public IReadOnlyList<string> Scrolls { get; init; } = [];

    /// <summary>The situations of the battle, for gear that has no effect in missions.</summary>
    public IReadOnlyList<string> Situations { get; init; } = [];

    /// <summary>The leader of another player, or null.</summary>
    public SimulatedHero? Helper { get; init; }
}
