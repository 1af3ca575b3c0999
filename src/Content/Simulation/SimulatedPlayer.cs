namespace QV.Content;

/// <summary>The skill of a simulated player.</summary>
/// <param name="BestMoveChance">The chance to find the best move, from 0 to 1. Otherwise the move is random.</param>
/// <param name="MatchesPerTurn">How many matches the player makes within the time of a turn.</param>
internal sealed record SimulatedPlayer(double BestMoveChance, int MatchesPerTurn)
{
    /// <summary>The share of the team's health below which the player heals it.</summary>
    private const double Hurt = 0.75;

    public static readonly SimulatedPlayer Average = new(0.5, 2);

    public PossibleMove Choose(HeadlessBattle battle, IReadOnlyList<PossibleMove> moves) =>
        HeadlessBattle.Random.NextDouble() < BestMoveChance ? HeadlessBattle.ChooseBest(battle, moves) : moves[HeadlessBattle.Random.Next(moves.Count)];

    /// <summary>Uses attacks at once, and keeps healing until the team needs it.</summary>
    public bool UsesSkill(HeadlessBattle battle, BattleTeamHero hero)
    {
        var types = hero.ActiveSkill!.SkillDesc.Types;
        return !types.Contains(SkillTypeIds.Heal) || types.Contains(SkillTypeIds.Strike) || types.Contains(SkillTypeIds.StrikeAll)
            || battle.Battle.CurrentTeamHealthPercent < Hurt;
    }
}
