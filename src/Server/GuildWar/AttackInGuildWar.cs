namespace QV.Server;

/// <summary>A bot attacks a defender of the other guild. The owner is the match.</summary>
public sealed class AttackInGuildWar : Act
{
    public override string Kind => "warAttack";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        // A player may have taken the bot's place.
        if (game.FindShared<SharedGuildWar>(owner) is not { } match || match.SideOf(plan.Actor ?? "")?.Find(plan.Actor!) is not { } attacker) return;
        GuildWarBots.Attack(match, owner, attacker, plan.Due, reserve: GuildWarBots.IsFinal(match, plan.Due) ? 0 : 1, game);
    }
}
