namespace QV.Server;

/// <summary>
/// Something that happens at a certain time, such as an answer of a bot. <see cref="GameState.Plan{T}"/> stores it, and
/// <see cref="GameState.PerformDue"/> performs it with the first request after that time. Derived classes are found automatically.
/// </summary>
public abstract class Act
{
    /// <summary>The name under which planned acts are stored. Acts with unknown names are dropped.</summary>
    public abstract string Kind { get; }

    /// <param name="owner">The id of the guild, player or other thing that the act belongs to.</param>
    public abstract void Perform(PlannedAct plan, string owner, GameState game);
}
