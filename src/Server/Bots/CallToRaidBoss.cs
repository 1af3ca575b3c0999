namespace QV.Server;

/// <summary>A friend or guild mate finds a raid boss, and calls the player. After an absence, there is only one.</summary>
public sealed class CallToRaidBoss : Act
{
    private const int Hour = 60 * 60;

    /// <summary>Counted from 0. Before it, players learn to lead their team.</summary>
    private const int LeastRank = 3;

    public override string Kind => "raidCall";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.Find(owner) is not { } player) return;
        game.Plan<CallToRaidBoss>(owner, Hour, 3 * Hour);
        if (player.Stats.Level < LeastRank) return;
        var mates = player.FindGuild()?.Members.Keys.ToList() ?? [];
        var friends = player.Friends.Keys.Concat(mates).Where(game.IsActiveBot).Distinct().ToList();
        if (friends.Count == 0) return;
        var finder = game.Pick(friends);
        game.Touch(finder, game.Now);
        player.CallToRaidBoss(game.FindCard(finder)!);
    }
}
