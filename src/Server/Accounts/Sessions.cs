using System.Security.Cryptography;
using System.Text;
using QV.Protocol;
using QV.Protocol.Auth;

namespace QV.Server;

internal static class Sessions
{
    private static readonly TimeSpan Length = TimeSpan.FromDays(1);

    /// <summary>How long a session is kept after its end, so that a game that was left open still learns that another one has taken over.</summary>
    private static readonly TimeSpan Retention = TimeSpan.FromDays(30);

    /// <summary>
    /// Opens a session. The player's other sessions end, and get the reason with their next request. They can have the same key, since players copy
    /// their folder to a second computer.
    /// </summary>
    public static AuthResponse Open(Player player, string deviceToken)
    {
        var (game, device) = (player.Game, GameState.Digest(deviceToken));
        var token = NewToken(player, deviceToken);
        var expires = game.Now + Length;
        game.Database.Run("INSERT OR IGNORE INTO codes (device, code) VALUES (?1, ?2)", device,
            Convert.ToBase64String(SHA1.HashData(Encoding.UTF8.GetBytes(deviceToken))));
        game.Database.Run("DELETE FROM sessions WHERE expires < ?1", (game.Now - Retention).UnixSeconds);
        game.Database.Run("UPDATE sessions SET replaced = 1 WHERE player = ?1 AND replaced = 0", player.Id);
        game.Database.Run("INSERT OR REPLACE INTO sessions (token, player, device, expires) VALUES (?1, ?2, ?3, ?4)", GameState.Digest(token), player.Id,
            device, expires.UnixSeconds);
        return new(token, player.Id, expires.UnixMilliseconds) { LinkedAccounts = Links.Of(player) };
    }

    /// <summary>
    /// Returns the same token for a retried sign-in, so that any of its responses is valid. The token
    /// is derived from the device's secret.
    /// </summary>
    private static string NewToken(Player player, string deviceToken) => Convert.ToHexStringLower(player.Game.RequestId is { } request
        ? HMACSHA256.HashData(Encoding.UTF8.GetBytes(deviceToken), Encoding.UTF8.GetBytes($"{player.Id} {request}"))
        : RandomNumberGenerator.GetBytes(32));

    /// <summary>Returns the player of a valid session, and refuses others.</summary>
    public static string PlayerIdOf(string? token, Database database, DateTime now)
    {
        var rows = token is null ? [] : database.All("SELECT player, expires, replaced FROM sessions WHERE token = ?1",
            row => (Player: row.GetString(0), Expires: row.GetInt64(1), Replaced: row.GetBoolean(2)), GameState.Digest(token));
        if (rows is [{ Replaced: true }]) throw new Refusal(ErrorReason.RefreshSession, "another device has taken over");
        if (rows is not [var session] || session.Expires < now.UnixSeconds) throw new Refusal(ErrorReason.RenewSessionToken, "the session is over");
        return session.Player;
    }

    public static Player PlayerOf(string? token, GameState game)
    {
        var player = game.Find(PlayerIdOf(token, game.Database, game.Now)) ?? throw new Refusal(ErrorReason.RenewSessionToken, "the player is gone");
        player.PlaysWith(game.Client.Language, game.Client.Version);
        player.EnterTestBuckets();
        Attendance.CountToday(player);
        player.Touch();
        return player;
    }

    /// <summary>Returns the player of the device, and creates one for a new device.</summary>
    public static Player PlayerOfDevice(AuthRequest device, GameState game)
    {
        var token = GameState.Digest(device.Dat);
        // The devices of deleted players are deleted too.
        if (game.Database.Get<string>("SELECT player FROM devices WHERE token = ?1", token) is { } id)
            return game.Find(id) ?? throw new DamagedRecordException($"there is no player {id}");
        if (game.Database.Get<string>("SELECT code FROM codes WHERE device = ?1", token) is not null)
            throw new DamagedRecordException("a device has lost its player");
        var player = game.Create();
        AssignDevice(device, player);
        return player;
    }

    public static bool IsKnown(AuthRequest device, GameState game) =>
        game.Database.Get<string>("SELECT player FROM devices WHERE token = ?1", GameState.Digest(device.Dat)) is not null;

    /// <summary>Assigns the device to the player.</summary>
    public static void AssignDevice(AuthRequest device, Player player) =>
        player.Game.Database.Run("INSERT OR REPLACE INTO devices (token, player, home) VALUES (?1, ?2, ?2)", GameState.Digest(device.Dat), player.Id);
}
