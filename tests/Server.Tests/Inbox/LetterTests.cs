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
        Assert.Equal("Die Mitternachtsbühne spielt ohne dich", ProfileManager.Player!.InboxMessages![0].Title);
    }

    [Fact]
    public void Texts_of_players_bring_neither_markup_nor_placeholders_into_a_letter()
    {
        using var game = TestGame.Start();
        game.Change(player => player.SendLetter("guild-gift", [new("gems", Config.LootItemType.Currency, 5)], "<size=900%>{1}", "{0}"));
        var message = ProfileManager.Player!.InboxMessages![0];
        Assert.Equal(("A present from <\u200bsize=900%>{1}", 5), (message.Title, message.Rewards[0].Amount));
        Assert.StartsWith("{0}.", message.Body);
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
        var messages = ProfileManager.Player!.InboxMessages!;
        Assert.Equal("It got stuck again", messages[0].Title);
        Assert.Equal(ConfigManager.Data.Settings.MaxGiftMessages + 2, messages.Count);
    }
}
