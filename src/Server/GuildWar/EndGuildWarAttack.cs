namespace QV.Server;

/// <summary>Ends the attack of a bot on the target. The owner is the match.</summary>
public sealed class EndGuildWarAttack : Act
{
    public override string Kind => "warAttackEnd";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (plan is not { Actor: { } bot, Target: { } target } || game.FindShared<SharedGuildWar>(owner) is not { } match
            || match.SideOf(bot)?.Find(bot) is not { } attacker || match.OpponentsOf(bot).Find(target) is not { } defender || defender.Attacker?.GamerId != bot)
            return;
        var kills = GuildWarBots.End(match, attacker, defender, game);
        match.Unlock(target, bot);
        // Those who have lost sometimes blame the others.
        var occasion = kills > 0 ? defender.IsDefeated ? GuildWarLines.TeamFell : GuildWarLines.HeroFell
            : game.Random.Next(3) == 0 ? GuildWarLines.Taunt : GuildWarLines.AttackFailed;
        SayInGuildWar.PlanComment(match, owner, bot, occasion, defender.SocialBasicInfo.Display, game);
    }
}
