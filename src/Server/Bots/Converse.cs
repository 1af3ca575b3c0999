namespace QV.Server;

/// <summary>Some bots of a guild talk to each other. After a long absence of all players there are a few conversations from the time between.</summary>
public sealed class Converse : Act
{
    private const int MostAfterAbsence = 3, Pause = 20 * 60, LongestPause = 40 * 60, FastestLine = 6, SlowestLine = 40;

    /// <summary>The time until the next try if there are too few bots. The first members of a new guild arrive within minutes.</summary>
    private const int SoonestRetry = 60, LatestRetry = 4 * 60;

    private static readonly TimeSpan RepeatAfter = TimeSpan.FromDays(1);

    public override string Kind => "conversation";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<Guild>(owner) is not { } guild) return;
        var speakers = guild.FindSpeakers(game, int.MaxValue).Count;
        var left = game.Rules.Talk.Conversations.FindAll(conversation => CountSpeakers(conversation) <= speakers);
        if (left.Count == 0)
        {
            game.Plan<Converse>(owner, SoonestRetry, LatestRetry);
            return;
        }
        var late = game.UnixSeconds - plan.Due;
        var count = (int)Math.Clamp(late / LongestPause, 1, MostAfterAbsence);
        for (var i = 0; i < count; i++) Talk(guild, plan.Due + (long)(late * (i + game.Random.NextDouble()) / count), left, game);
        game.Plan<Converse>(owner, Pause, LongestPause);
    }

    private static int CountSpeakers(Conversation conversation) => conversation.Lines.Max(static line => line.Speaker) + 1;

    /// <param name="left">The conversations to choose from. The chosen one is removed.</param>
    private static void Talk(Guild guild, long time, List<Conversation> left, GameState game)
    {
        if (Choose(guild, time, left, game) is not { Lines: var lines } chosen) return;
        left.Remove(chosen);
        var speakers = guild.FindSpeakers(game, CountSpeakers(chosen));
        // Nobody talks before joining, also if all of it happened since the last poll.
        time = speakers.Max(id => Math.Max(time, guild.Members[id].JoinTime.ToDateTime().UnixSeconds + 1));
        foreach (var line in lines)
        {
            game.PlanAt<SayLine>(guild.Info.GuildId, time, speakers[line.Speaker]).Text = line.Text;
            time += game.Random.Next(FastestLine, SlowestLine);
        }
    }

    /// <summary>
    /// Chooses a conversation that the chat doesn't show. If it shows all of them, the oldest one comes again after a day, in place of its old lines.
    /// </summary>
    private static Conversation? Choose(Guild guild, long time, List<Conversation> left, GameState game)
    {
        var byAge = left.ToLookup(conversation => guild.Chat.FindIndex(line => line.Text?.Key == conversation.Lines[0].Text.Key));
        if (byAge.Contains(-1)) return game.Pick([.. byAge[-1]]);
        if (byAge.MinBy(static entry => entry.Key) is not { } oldest
            || guild.Chat[oldest.Key].Time.ToDateTime() + RepeatAfter > DateTime.UnixEpoch.AddSeconds(time)) return null;
        var conversation = oldest.First();
        guild.Chat.RemoveAll(line => conversation.Lines.Exists(old => old.Text.Key == line.Text?.Key));
        return conversation;
    }
}
