using QV;
using QV.Config;
using QV.Profile;

namespace Vantorial.Schema.Tests;

public sealed class GuildChatListTests
{
    /// <summary>Messages are written as their GUIDs, which are letters in the order of time.</summary>
    [Theory]
    [InlineData("a b", "", "a b c", "c", "a b c")]
    [InlineData("a b", "", "a b", "", "a b")]
    [InlineData("a b", "q", "a b q", "q", "a b q")]
    [InlineData("a b", "q", "a b c", "c", "a b c q")]
    [InlineData("a b", "q r", "a b r c", "r c", "a b r c q")]
    [InlineData("a b", "", "c d", "c d", "a b c d")]
    [InlineData("a c", "", "a b c", "b", "a c b")]
    [InlineData("b c", "", "a b c d", "d", "b c d")]
    [InlineData("d e", "", "a b", "a b", "d e a b")]
    [InlineData("", "", "a b", "a b", "a b")]
    public void New_messages_follow_the_last_known_one_and_replace_pending_copies(string known, string pending, string current, string news, string combined)
    {
        var list = new GuildChatList(Messages(known));
        foreach (var message in Messages(pending)) list.AddPendingMessage(message);
        Assert.Equal(news != "", list.HasNews(Messages(current)));
        Assert.Equal(news, Text(list.UpdateMessages(Messages(current))));
        Assert.Equal(combined, Text(list.ToList()));
        Assert.Equal(combined, Text([.. Enumerable.Range(0, list.Count).Select(list.GetAtIndex)]));
    }

    [Fact]
    public void A_message_that_is_sent_again_stands_at_the_end_once_and_can_be_removed()
    {
        var list = new GuildChatList(Messages("a"));
        foreach (var message in Messages("p q p")) list.AddPendingMessage(message);
        Assert.Equal("a q p", Text(list.ToList()));
        Assert.Equal((false, true), (list.IsPending(list.GetAtIndex(0)), list.IsPending(list.GetAtIndex(2))));
        list.RemovePendingMessage(list.GetAtIndex(1));
        Assert.Equal("a p", Text(list.ToList()));
    }

    private static List<GuildChatMessage> Messages(string guids) =>
        [.. guids.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static guid => new GuildChatMessage(DateTimeUTC.FromDateTime(DateTime.UnixEpoch.AddSeconds(guid[0])), new SocialBasicInfo(), guid, guid))];

    private static string Text(List<GuildChatMessage> messages) => string.Join(' ', messages.Select(static message => message.ClientGuid));
}
