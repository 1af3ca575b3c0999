namespace QV.Server;

/// <summary>
/// Stores responses, so that a request that the client repeats because it never got the response isn't handled twice. Only
/// the same session or the same player gets them, for the same path. Session tokens are stored as digests. Responses to
/// sign-ins aren't stored, since these can be handled again.
/// </summary>
internal static class ResponseCache
{
    /// <summary>How long responses are kept. It is long, since a player may leave the retry dialog open for days.</summary>
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(30);

    /// <summary>
    /// How long responses are kept while their session goes on. Clients send the next request only after the response, but attempts that they have given up
    /// can arrive late.
    /// </summary>
    private static readonly TimeSpan LongestDelay = TimeSpan.FromMinutes(5);

    /// <summary>Whether this request has deleted its account already. Its session no longer exists, so the response can't be looked up.</summary>
    public static bool HasDeletedAccount(RequestHead head, Database database) =>
        head is { RequestId: { } request, Token: { } token } && database.Get<byte[]>("""
            SELECT payload FROM responses WHERE request = ?1 AND path = ?2 AND session = ?3 AND player NOT IN (SELECT id FROM players)
            """, request, head.Path, GameState.Digest(token)) is not null;

    /// <returns>Null for new requests. The player is null if it was deleted.</returns>
    public static (byte[] Payload, Player? Player)? Find(RequestHead head, GameState game)
    {
        if (head is not { RequestId: { } request, Token: { } token }) return null;
        var responses = game.Database.All("SELECT payload, player, session FROM responses WHERE request = ?1 AND path = ?2",
            row => (Payload: (byte[])row[0], Player: row.GetString(1), Session: row.GetString(2)), request, head.Path);
        if (responses.Count == 0) return null;
        if (HasDeletedAccount(head, game.Database)) return (responses.Find(response => response.Session == GameState.Digest(token)).Payload, null);
        var player = Sessions.PlayerIdOf(token, game.Database, game.Now);
        if (responses.Find(response => response.Player == player) is not { Payload: { } payload }) return null;
        // The player may have retried after hours. Attempts of this retry can arrive late, too.
        game.Database.Run("UPDATE responses SET time = ?3 WHERE request = ?1 AND player = ?2", request, player, game.UnixSeconds);
        return (payload, game.Find(player));
    }

    public static void Add(RequestHead head, Player player, byte[] payload)
    {
        if (head is not { RequestId: { } request, Token: { } token }) return;
        var (database, now, session) = (player.Game.Database, player.Game.UnixSeconds, GameState.Digest(token));
        database.Run("DELETE FROM responses WHERE time < ?1", now - (long)Lifetime.TotalSeconds);
        // Those of other sessions stay. A game may still wait for one while the player goes on at another computer.
        database.Run("DELETE FROM responses WHERE player = ?1 AND session = ?2 AND time < ?3", player.Id, session, now - (long)LongestDelay.TotalSeconds);
        database.Run("INSERT OR REPLACE INTO responses (request, player, path, session, time, payload) VALUES (?1, ?2, ?3, ?4, ?5, ?6)",
            request, player.Game.Deleted.Contains(player.Id) ? "" : player.Id, head.Path, session, now, payload);
    }
}
