namespace QV.Server;

/// <summary>Some bots of a guild talk to each other. After a long absence of all players there are a few conversations from the time between.</summary>
public sealed class Converse : Act
{
    private const int MostAfterAbsence = 3, Pause = 20 * 60, LongestPause = 40 * 60, FastestLine = 6, SlowestLine = 40;

    public override string Kind => "conversation";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<Guild>(owner) is not { } guild) return;
        var late = game.UnixSeconds - plan.Due;
        var count = (int)Math.Clamp(late / LongestPause, 1, MostAfterAbsence);
        for (var i = 0; i < count; i++) Talk(guild, plan.Due + (long)(late * (i + game.Random.NextDouble()) / count), game);
        game.Plan<Converse>(owner, Pause, LongestPause);
    }

    private static void Talk(Guild guild, long time, GameState game)
    {
        // Conversations that the chat still shows are not repeated.
        var told = guild.Chat.Select(static line => line.Text?.Key).ToHashSet();
        var fresh = game.Rules.Talk.Conversations.FindAll(conversation => !told.Contains(conversation.Lines[0].Text.Key));
        if (fresh.Count == 0) return;
        var lines = game.Pick(fresh).Lines;
        var speakers = guild.FindSpeakers(game, lines.Max(static line => line.Speaker) + 1);
        if (speakers.Count <= lines.Max(static line => line.Speaker)) return;
        foreach (var line in lines)
        {
            game.PlanAt<SayLine>(guild.Info.GuildId, time, speakers[line.Speaker]).Text = line.Text;
            time += game.Random.Next(FastestLine, SlowestLine);
        }
    }
}
