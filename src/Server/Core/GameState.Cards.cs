using QV.Config;
using QV.Profile;
using QV.Wire;

namespace QV.Server;

/// <summary>The public cards of players. They are stored apart, so that lists of players need no whole profiles.</summary>
public sealed partial class GameState
{
    private readonly Dictionary<string, SocialBasicInfo?> _cards = [];

    /// <summary>Returns a player's card as others see it now, or null if there is no such player.</summary>
    public SocialBasicInfo? FindCard(string id)
    {
        if (_players.TryGetValue(id, out var loaded)) return loaded.Card;
        if (_cards.TryGetValue(id, out var known)) return known;
        var rows = _database.All("SELECT card, active FROM players WHERE id = ?1", row => (Card: row[0], Active: row.GetInt64(1)), id);
        if (rows is not [var found]) return _cards[id] = null;
        return ReadCard(id, found.Card, found.Active) is { } card ? _cards[id] = card : Find(id)?.Card;
    }

    /// <summary>
    /// Reads a card from the table of players. Returns null if there is none yet, as for players of earlier versions, or if it can't be read. Loading the
    /// player writes it again.
    /// </summary>
    internal SocialBasicInfo? ReadCard(string id, object column, long active)
    {
        if (column is not byte[] stored) return null;
        try
        {
            var card = Stored.Read(stored, id, Player.CardKind, new SocialBasicInfo());
            card.LastActivity = LastActivityOf(id, DateTime.UnixEpoch.AddSeconds(active));
            return card;
        }
        catch (TProtocolException) { return null; }
    }

    /// <summary>Finds real players of these levels who were active lately, the latest first.</summary>
    /// <param name="lowest">Levels count from 0.</param>
    public List<string> FindActivePlayers(int lowest, int highest, DateTime since, int limit) =>
        _database.All("SELECT id FROM players WHERE bot = 0 AND level BETWEEN ?1 AND ?2 AND active >= ?3 ORDER BY active DESC LIMIT ?4",
            static row => row.GetString(0), lowest, highest, since.UnixSeconds, limit);

    /// <summary>Returns the number of real players.</summary>
    internal long CountPlayers() => _database.Get<long>("SELECT count(*) FROM players WHERE bot = 0");

    /// <summary>The place of a bot in the rules.</summary>
    internal int IndexOfBot(string id) => _content.Bots[id];

    /// <summary>Remembers that a bot is active, without loading it.</summary>
    internal void Touch(string bot, DateTime time)
    {
        if (_players.TryGetValue(bot, out var loaded)) loaded.Touch(time);
        else _database.Run("UPDATE players SET active = ?2 WHERE id = ?1 AND active < ?2", bot, time.UnixSeconds);
        _cards.Remove(bot);
    }

    /// <summary>Bots never sign in. They seem to play in shifts, and whenever they do something.</summary>
    internal DateTimeUTC LastActivityOf(string id, DateTime active)
    {
        // A time in the future was stored while the machine's clock was ahead.
        if (active > Now) active = Now.AddDays(-1);
        if (!IsBot(id)) return DateTimeUTC.FromDateTime(active);
        var seen = _content.BotShifts.LastSeen(id, Now);
        return DateTimeUTC.FromDateTime(active > seen ? active : seen);
    }
}
