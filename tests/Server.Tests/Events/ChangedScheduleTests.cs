using QV.Config;
using QV.Content;
using QV.Server;

namespace QV.Tests;

/// <summary>Hosts change the schedule of events while seasons run.</summary>
public sealed class ChangedScheduleTests
{
    /// <summary>The masquerade begins at noon.</summary>
    private static readonly DateTime Monday = new(2027, 1, 4, 13, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void A_cancelled_event_lets_members_of_guilds_play_on()
    {
        var book = Book.Write();
        var festival = book.Data.Events[Festivals.Masquerade];
        festival.MainEndTime = festival.MainStartTime;
        using var server = GameServer.Start(TestContent.Options with { Content = TestContent.Pack(book) });
        server.Clock.Source = static () => Monday;
        server.Change(static game =>
        {
            var player = game.Create();
            game.FindShared<Guild>("house_btns")!.Add(player, GuildMemberType.Member1);
            player.ScoreBattle(50, game.Now);
            new PollSocialData().Handle(new(), player);
        });
    }
}
