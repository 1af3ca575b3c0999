namespace QV.Server;

/// <summary>A bot attacks while players look at the match. Both guilds take turns; the target is the index of the one that attacks.</summary>
public sealed class StageGuildWarAttack : Act
{
    public const string First = "0", Second = "1";

    public override string Kind => "warShow";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { } match || match.EndTime.ToDateTime() <= game.Now) return;
        var side = match.Sides[plan.Target == Second ? 1 : 0];
        var ready = side.Players.FindAll(player => player.RemainingAttacks > 0 && game.IsActiveBot(player.SocialBasicInfo.GamerId));
        // If nobody has looked for a while, the attack begins only now.
        if (ready.Count > 0) GuildWarBots.Attack(match, owner, game.Pick(ready), game.UnixSeconds, reserve: 0, game);
        GuildWarBots.PlanNextAttack(owner, plan.Target == Second ? First : Second, game);
    }
}
