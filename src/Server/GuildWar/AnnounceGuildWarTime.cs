namespace QV.Server;

/// <summary>
/// The system writes the score into the chat of a match, which is the owner, and a bot adds something. The target is the news.
/// </summary>
public sealed class AnnounceGuildWarTime : Act
{
    private static readonly Dictionary<string, string> Comments = new()
    {
        [GuildNews.WarBegins] = GuildWarLines.WarBegins, [GuildNews.WarHalfTime] = GuildWarLines.WarHalfTime,
        [GuildNews.WarLastHour] = GuildWarLines.WarLastHour,
    };

    public override string Kind => "warTime";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { Sides: [var one, var other] } match || plan.Target is not { } news) return;
        var notice = GuildChat.CreateNotice(game, news, one.Guild!.Display, other.Guild!.Display, $"{match.KillsOf(one, game)}",
            $"{match.KillsOf(other, game)}");
        if (notice is null) return;
        notice.Time = Config.DateTimeUTC.FromDateTime(DateTime.UnixEpoch.AddSeconds(plan.Due));
        GuildChat.Write(match.Chat, notice, game);
        if (Comments.TryGetValue(news, out var occasion)) SayInGuildWar.PlanComment(match, owner, bot: null, occasion, "", game, plan.Due);
    }
}
