namespace QV.Content;

/// <summary>How well somebody plays.</summary>
/// <param name="Eye">How often the best move is found, from 0 to 1; any other time it is some move that matches.</param>
/// <param name="MatchesPerTurn">How many matches are made before the time of a turn runs out.</param>
internal sealed record SimulatedPlayer(double Eye, int MatchesPerTurn)
{
    public static readonly SimulatedPlayer Average = new(0.5, 2);

    public PossibleMove Choose(HeadlessBattle battle, IReadOnlyList<PossibleMove> moves) =>
        HeadlessBattle.Random.NextDouble() < Eye ? HeadlessBattle.ChooseBest(battle, moves) : moves[HeadlessBattle.Random.Next(moves.Count)];
}
