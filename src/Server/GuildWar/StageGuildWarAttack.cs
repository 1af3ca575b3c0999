namespace QV.Server;

/// <summary>A bot attacks while players look at the match. The guild with more attacks left begins.</summary>
public sealed class StageGuildWarAttack : Act
{
    public override string Kind => "warShow";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { } match || match.EndTime.ToDateTime() <= game.Now) return;
        // If nobody has looked for a while, the attack begins only now.
        var side = match.Sides.MaxBy(side => side.Players.Where(player => game.IsBot(player.SocialBasicInfo.GamerId)).Sum(static player => player.RemainingAttacks))!;
        var ready = side.Players.FindAll(player => player.RemainingAttacks > 0 && game.IsBot(player.SocialBasicInfo.GamerId));
        if (ready.Count > 0) GuildWarBots.Attack(match, owner, game.Pick(ready), game.UnixSeconds, reserve: 0, game);
    }
}
