using QV.Protocol;
using QV.Server;

namespace QV.Tests;

public sealed class LetterTests
{
    [Fact]
    public void A_letter_is_written_in_the_language_of_the_last_request()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        LocalizationManager.ActiveLanguage = "German";
        game.Poll();
        game.Change(player => player.SendLetter("guild-kicked", "Die Mitternachtsbühne"));
        Assert.Equal("Die Mitternachtsbühne, ohne dich", Me.InboxMessages![0].Title);
        game.Change(static player => player.SendLetter("season-good", 2, 30, 12_345, "", ""));
        Assert.Contains("12.345", Me.InboxMessages[0].Body);
    }

    [Theory]
    [InlineData("from_marlow", true)]
    [InlineData("from_quill", false)]
    public void Claim_all_takes_the_letters_with_presents(string letter, bool isTaken)
    {
        using var game = TestGame.Start();
        game.Change(player => player.SendLetter(letter));
        game.Send(new ClaimAllInboxMessagesRequest { InboxMessageId = [Me.InboxMessages![0].Id] });
        Assert.Equal(isTaken, Me.InboxMessages.Count == 0);
    }

    [Fact]
    public void Texts_of_players_bring_neither_markup_nor_placeholders_into_a_letter()
    {
        using var game = TestGame.Start();
        game.Change(player => player.SendLetter("guild-gift", [new("gems", Config.LootItemType.Currency, 5)], "<size=900%>{1}", "{0}"));
        var message = Me.InboxMessages![0];
        Assert.Equal(("A present from <\u200bsize=900%>{1}", 5), (message.Title, message.Rewards[0].Amount));
        Assert.StartsWith("{0}.", message.Body);
    }

    [Fact]
    public void Placeholders_without_a_value_stay_in_letters_and_in_the_chat_and_are_logged_once()
    {
        var log = new List<string>();
        using var server = GameServer.Start(TestContent.Options with { Log = log.Add });
        using var game = TestGame.Start(server);
        var chat = "";
        for (var time = 0; time < 2; time++) game.Change(player =>
        {
            player.SendLetter("guild-gift");
            var guild = player.Game.FindShared<Guild>("house_btns")!;
            guild.Announce(player.Game, GuildNews.WarEnds, "We");
            chat = guild.ChatFor(player)[^1].Message;
        });
        Assert.Equal(("A present from {0}", "The battle is over: {0} {2}, {1} {3}"), (Me.InboxMessages![0].Title, chat));
        foreach (var text in new[] { Me.InboxMessages[0].Title, chat })
            Assert.Single(log, line => line.StartsWith($"\"{text}\" can't be filled", StringComparison.Ordinal));
    }

    [Fact]
    public void The_picture_of_a_letter_is_no_hidden_currency()
    {
        using var game = TestGame.Start();
        game.Change(static player => player.SendLetter("raid-rewards",
            [new("steps", Config.LootItemType.Currency, 9_000), new("gold", Config.LootItemType.Currency, 300)], "Moth Queen's Ball"));
        Assert.Equal("gold", Me.InboxMessages![0].ShowcaseReward!.Id);
    }

    [Fact]
    public void New_letters_come_first_and_a_full_inbox_takes_them_too()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            for (var i = 0; i <= player.Game.Config.Settings.MaxGiftMessages; i++) player.SendLetter("guild-kicked", $"Guild {i}");
            player.SendLetter("from_marlow");
        });
        var messages = Me.InboxMessages!;
        Assert.Equal("It got stuck again", messages[0].Title);
        Assert.Equal(ConfigManager.Data.Settings.MaxGiftMessages + 2, messages.Count);
    }

    [Fact]
    public void The_oldest_letters_of_an_inbox_that_nobody_reads_are_paid_and_removed()
    {
        using var game = TestGame.Start();
        var gems = game.AmountOf("gems");
        game.Change(static player =>
        {
            for (var i = 1; i <= 250; i++) player.SendLetter("guild-kicked", [new("gems", Config.LootItemType.Currency, 1)], $"Guild {i}");
        });
        Assert.Equal((200, gems + 50), (Me.InboxMessages!.Count, game.AmountOf("gems")));
        Assert.Equal("Guild 51, without you", Me.InboxMessages[^1].Title);
    }

    [Fact]
    public void Three_letters_come_in_the_first_half_hour_and_then_one_a_day()
    {
        using var game = TestGame.Start();
        Assert.Empty(Me.InboxMessages ?? []);
        Play(TimeSpan.FromMinutes(29));
        Assert.Equal(3, Me.InboxMessages!.Count);

        game.Change(static player => player.Stats.Level = 40);
        for (var day = 4; day <= 6; day++)
        {
            Play(TimeSpan.FromDays(1));
            Assert.Equal(day, Me.InboxMessages.DistinctBy(static message => message.Body).Count());
        }

        void Play(TimeSpan time)
        {
            for (var step = 0; step < 12; step++)
            {
                game.Server.Clock.Shift += time / 12;
                game.Poll();
            }
        }
    }

    private static Profile.Player Me => ProfileManager.Player;
}
