using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Sends the letters that the content defines.</summary>
public static class Letters
{
    /// <summary>Letters above this number are claimed for the player, so that an inbox that nobody reads doesn't grow without limit.</summary>
    private const int MostLetters = 200;

    /// <summary>Puts a letter into the player's inbox, in the language in which the player has played last.</summary>
    /// <param name="id">A key of <see cref="Rules.Letters"/>.</param>
    /// <param name="values">Replace {0}, {1} and so on, as in <see cref="Format"/>.</param>
    /// <returns>The message, for further settings such as <see cref="InboxMessage.HighlightedReward"/>.</returns>
    public static InboxMessage SendLetter(this Player player, string id, params ReadOnlySpan<object> values) => player.SendLetter(id, [], values);

    /// <inheritdoc cref="SendLetter(Player, string, ReadOnlySpan{object})"/>
    /// <param name="presents">Come in addition to those of the letter.</param>
    public static InboxMessage SendLetter(this Player player, string id, IEnumerable<Reward> presents, params ReadOnlySpan<object> values)
    {
        var game = player.Game;
        if (!game.Rules.Letters.TryGetValue(id, out var letter)) throw new ArgumentException($"there is no letter {id}", nameof(id));

        var body = player.Format(letter.Text, values);
        if (player.Format(letter.Sender, values) is { Length: > 0 } sender) body += $"\n\n– {sender}";
        // The first one is the picture of the letter in the inbox.
        List<Reward> rewards = [.. letter.Presents.Select(static present => present.Copy()).Concat(presents)
            .OrderBy(present => game.Config.Currencies.GetValueOrDefault(present.Id) is { HideInUi: true })];
        var title = player.Format(letter.Title, values);
        var message = new InboxMessage(Guid.NewGuid().ToString("N"), title, body, priority: 0, openable: true, rewards.Count > 0, rewards)
        {
            Timestamp = game.Time,
        };
        if (letter.LayoutId is { Length: > 0 } layout) message.InboxMessageLayoutId = layout;
        // Clients don't sort messages.
        player.InboxMessages.Insert(0, message);
        // Bots never empty their inbox.
        if (game.IsBot(player.Id) && player.InboxMessages.Count > game.Config.Settings.MaxGiftMessages)
            player.InboxMessages.RemoveAt(player.InboxMessages.Count - 1);
        while (player.InboxMessages.Count > MostLetters) ClaimInboxMessage.Claim(player.InboxMessages[^1].Id, player);
        return message;
    }

    /// <summary>Fills a text in the language in which the player has played last.</summary>
    /// <param name="values">Texts of players are shown as they are; texts of the content are translated.</param>
    public static string Format(this Player player, LocalizedString text, params ReadOnlySpan<object> values)
    {
        var words = new object[values.Length];
        for (var i = 0; i < words.Length; i++) words[i] = values[i] switch
        {
            LocalizedString inner => player.Translate(inner),
            string written => WithoutMarkup(written),
            var value => value,
        };
        return player.Game.Fill(player.Translate(text), words, new PluralForms(player.Game.Content.CultureOf(player.Notes.Language)));
    }

    /// <summary>Returns a text with wrong placeholders as it is, and logs it once. Players who get it couldn't sign in otherwise.</summary>
    internal static string Fill(this GameState game, string text, object[] values, IFormatProvider provider)
    {
        try { return string.Format(provider, text, values); }
        catch (FormatException error)
        {
            if (game.Content.BrokenTexts.TryAdd(text, true)) game.Log($"\"{text}\" can't be filled: {error.Message}");
            return text;
        }
    }

    /// <summary>Separates each "&lt;" from what follows by a space without width, so that the client finds no markup.</summary>
    private static string WithoutMarkup(string text) => text.Replace("<", "<\u200b", StringComparison.Ordinal);
}
