namespace QV.Server;

/// <summary>One table of a league. Rivals take the seats that no player or guild has.</summary>
/// <param name="Season">The id of a <see cref="Season"/>.</param>
/// <param name="Usual">What a rival in the middle has at the end of the season.</param>
/// <param name="Company">Rivals who come along from the last season of the division's founder.</param>
/// <param name="Entrants">The number of players or guilds, without rivals.</param>
/// <param name="IsSettled">Whether the season is over and all places are final (<see cref="Settlement"/>).</param>
/// <param name="HasFewRivals">Whether an earlier version has begun it. Then it keeps the rivals that it had there.</param>
internal sealed record Division(string Leaderboard, long Season, string League, int Number, long Ends, long Closes, long Usual, string[] Company, int Entrants,
    bool IsSettled = false, bool HasFewRivals = false)
{
    public bool IsEndless => Season == 0;
}
