using System.Globalization;
using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>The chat of a guild. The oldest messages go when there are more than clients show.</summary>
public static class GuildChat
{
    private const int LongestGuid = 64;

    /// <summary>The sender of news about nobody.</summary>
    private static SocialBasicInfo System => new(ProfileConstants.SystemGamerId, "", DateTimeUTC.Epoc, 0, 0, 0, 0, "", 0);

    /// <summary>
    /// Writes news of the system into the chat. Each member reads them in the own language.
    /// </summary>
    /// <param name="news">A key of <see cref="Rules.GuildNews"/>.</param>
    /// <param name="values">For the placeholders of the text.</param>
    public static void Announce(this Guild guild, GameState game, string news, params string[] values) =>
        guild.Announce(game, news, System, values);

    /// <inheritdoc cref="Announce(Guild, GameState, string, string[])"/>
    /// <param name="about">The player whose name and leader stand beside the news.</param>
    public static void Announce(this Guild guild, GameState game, string news, SocialBasicInfo about, params string[] values)
    {
        var sender = about.Clone();
        // Clients count everybody who was active lately as online.
        (sender.GamerId, sender.LastActivity) = (ProfileConstants.SystemGamerId, DateTimeUTC.Epoc);
        if (CreateNotice(game, news, values) is not { } notice) return;
        notice.Sender = sender;
        guild.Write(game, notice);
    }

    /// <summary>Returns news for a chat, sent by the system. Null if the release has no text for them.</summary>
    internal static ChatLine? CreateNotice(GameState game, string news, params string[] values) =>
        game.Rules.GuildNews.TryGetValue(news, out var texts) && texts.Count > 0
            ? new(game.Time, System, Guid.NewGuid().ToString()) { Text = game.Pick(texts), Values = [.. values] } : null;

    /// <summary>Lets a member say something of the rules.</summary>
    public static void Say(this Guild guild, GameState game, SocialBasicInfo sender, LocalizedString text, DateTime time, params string[] values) =>
        guild.Write(game, new(DateTimeUTC.FromDateTime(time), sender, Guid.NewGuid().ToString()) { Text = text, Values = [.. values] });

    internal static void Write(this Guild guild, GameState game, ChatLine line) => Write(guild.Chat, line, game);

    internal static void Write(List<ChatLine> chat, ChatLine line, GameState game)
    {
        // Messages of bots can be older than the latest one of a player.
        var index = chat.FindLastIndex(other => other.Time.CompareTo(line.Time) <= 0);
        chat.Insert(index + 1, line);
        var tooMany = chat.Count - game.Config.GuildSettings.MaxChatDisplayHistory;
        if (tooMany > 0) chat.RemoveRange(0, tooMany);
    }

    /// <summary>Writes a player's message into a chat, and returns its text; null if a retried request has already written it.</summary>
    /// <exception cref="Refusal">The message is empty, too long or not allowed.</exception>
    internal static string? Post(List<ChatLine> chat, string message, string clientGuid, Player player)
    {
        var game = player.Game;
        // A message is one line. Only modified clients send more.
        var text = PlayerTexts.Check(message.ReplaceLineEndings(" "), player);
        if (text.Length == 0 || TextLength.IsTooLong(text, game.Config.GuildSettings.MaxChatMessageLength) || clientGuid.Length is 0 or > LongestGuid)
            throw Refusal.ForPlayer(player, ServerTexts.TextLength);
        var same = chat.Find(line => line.Id == clientGuid);
        if (same?.Sender.GamerId == player.Id) return null;
        Write(chat, new(game.Time, player.Card, same is null ? clientGuid : Guid.NewGuid().ToString()) { Message = text }, game);
        return text;
    }

    /// <summary>Returns the chat in the reader's language.</summary>
    internal static List<GuildChatMessage> ChatFor(this Guild guild, Player reader) => [.. ShowTo(reader, guild.Chat)];

    internal static IEnumerable<GuildChatMessage> ShowTo(Player reader, IEnumerable<ChatLine> chat) => chat.Select(line =>
        new GuildChatMessage(line.Time, SenderOf(line, reader.Game), line.Message ?? Format(reader, line), line.Id));

    /// <summary>Returns the sender with the current name. By now, the former one can belong to another player.</summary>
    private static SocialBasicInfo SenderOf(ChatLine line, GameState game)
    {
        if (game.FindCard(line.Sender.GamerId)?.Display is not { } name || name == line.Sender.Display) return line.Sender;
        var sender = line.Sender.Clone();
        sender.Display = name;
        return sender;
    }

    /// <summary>Tells the client whether others have written while the player was away.</summary>
    internal static void MarkUnreadChat(this Player player)
    {
        var (last, chat) = (player.LastActivity, player.FindGuild()?.Chat ?? []);
        player.Profile.GuildBadgingWhileOffline = new(chat.Exists(line => line.Time.ToDateTime() > last && line.Sender.GamerId != player.Id));
    }

    private static string Format(Player reader, ChatLine line)
    {
        var text = reader.Translate(line.Text!);
        return line.Values is { Count: > 0 } values ? reader.Game.Fill(text, [.. values], CultureInfo.InvariantCulture) : text;
    }
}
