namespace QV.Server;

/// <summary>A bot says something in the chat of its guild.</summary>
public sealed class SayLine : Act
{
    public override string Kind => "say";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<Guild>(owner) is not { } guild || plan.Actor is not { } bot || !guild.Members.ContainsKey(bot) || plan.Text is not { } text) return;
        var time = DateTime.UnixEpoch.AddSeconds(plan.Due);
        game.Touch(bot, time);
        guild.Say(game, game.FindCard(bot)!, text, time, [.. plan.Values ?? []]);
    }
}
