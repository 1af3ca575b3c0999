namespace QV.Server;

/// <summary>When a match is over, a bot of the guild comments on its result, unless nobody has fought. The target is the match.</summary>
public sealed class DiscussGuildWar : Act
{
    public override string Kind => "warResult";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<Guild>(owner) is not { } guild || game.FindShared<SharedGuildWar>(plan.Target ?? "") is not { Sides: [var own, var opponents] })
            return;
        // The heroes of the opponents whom the guild has defeated, and the other way round.
        var (won, lost) = (opponents.KilledHeroes, own.KilledHeroes);
        if (won != lost) guild.Comment(game, won > lost ? BotLines.WarWon : BotLines.WarLost);
    }
}
