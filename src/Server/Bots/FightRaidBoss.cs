namespace QV.Server;

/// <summary>A bot ends a battle against a raid boss. The boss owns the act.</summary>
public sealed class FightRaidBoss : Act
{
    public override string Kind => "raidBattle";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedRaidBoss>(owner) is { Boss.ConfigRaidBoss: not null } shared && plan.Actor is { } bot)
            shared.FightAs(bot, plan.Amount, plan.Due, game);
    }
}
