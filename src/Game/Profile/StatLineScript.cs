using Vantorial.Engine;

namespace QV;

/// <summary>A line of the statistics on a player's profile.</summary>
public sealed class StatLineScript : Component
{
    [Set] public required Label Label { get; init; }
    [Set] public required Label Text { get; init; }
}
