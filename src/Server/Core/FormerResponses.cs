namespace QV.Server;

/// <summary>
/// Responses of requests that may be sent again, because the client never got the first response. They are given only to
/// the same session or the same player, for the same path. Session tokens are kept as digests, and sign-ins not at all:
/// these can be repeated.
/// </summary>
internal static class FormerResponses
{
    /// <summary>How long responses are kept. It is long, since a player may leave the retry dialog open for days.</summary>
    private static readonly TimeSpan Kept = TimeSpan.FromDays(30);

    /// <summary>Whether this request has deleted its account already. Its session no longer exists, so the response can't be looked up.</summary>
    public static bool HasDeletedAccount(Ask ask, Database database) => ask is { RequestId: { } request, Token: { } token } && database.Get<byte[]>("""
        SELECT payload FROM responses WHERE request = ?1 AND path = ?2 AND session = ?3 AND player NOT IN (SELECT id FROM players)
        """, request, ask.Path, Realm.Digest(token)) is not null;

    /// <returns>Null for new requests. The player is null if it was deleted.</returns>
    public static (byte[] Payload, Player? Player)? Find(Ask ask, Realm realm)
    {
        if (ask is not { RequestId: { } request, Token: { } token }) return null;
        var found = realm.Database.All("SELECT payload, player, session FROM responses WHERE request = ?1 AND path = ?2",
            row => (Payload: (byte[])row[0], Player: row.GetString(1), Session: row.GetString(2)), request, ask.Path);
        if (found.Count == 0) return null;
        if (HasDeletedAccount(ask, realm.Database)) return (found.Find(response => response.Session == Realm.Digest(token)).Payload, null);
        var player = Sessions.PlayerIdOf(token, realm.Database, realm.Now);
        return found.Find(response => response.Player == player) is { Payload: { } payload } ? (payload, realm.Find(player)) : null;
    }

    public static void Keep(Ask ask, Player player, byte[] payload)
    {
        if (ask is not { RequestId: { } request, Token: { } token }) return;
        var (database, now) = (player.Realm.Database, player.Realm.Seconds);
        database.Run("DELETE FROM responses WHERE time < ?1", now - (long)Kept.TotalSeconds);
        database.Run("INSERT OR REPLACE INTO responses (request, player, path, session, time, payload) VALUES (?1, ?2, ?3, ?4, ?5, ?6)",
            request, player.Id, ask.Path, Realm.Digest(token), now, payload);
    }
}
