using System.Text.RegularExpressions;
using QV.Protocol;
using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Links players to external accounts, by which they can sign in on another device.</summary>
internal static partial class Links
{
    public static List<LinkedAccount> Of(Player player) => player.Game.Database.All("SELECT kind, id FROM links WHERE player = ?1",
        row => new LinkedAccount((LinkedAccountType)row.GetInt32(0), row.GetString(1)), player.Id);

    /// <summary>Switches to the player that is linked to the account. If there is none, links the account to the device's player.</summary>
    /// <param name="force">Whether to switch to another player without asking.</param>
    public static Player Link(LinkedAccountType kind, string account, bool force, AuthRequest device, GameState game)
    {
        if (!AccountNames().IsMatch(account)) throw new Refusal(ErrorReason.LinkAccount_Unauthorized, "the account's token is not valid");
        // Account names are not secret, and no platform verifies them here. So only clients on this machine may use them.
        if (!game.IsLocal)
            return force ? Sessions.PlayerOfDevice(device, game) : throw new Refusal(ErrorReason.LinkAccount_Unauthorized, "this server links no accounts");
        var linked = game.Database.Get<string>("SELECT player FROM links WHERE kind = ?1 AND id = ?2", (int)kind, account);
        var other = linked is null ? null : game.Find(linked);
        if (other is not null && !Sessions.IsKnown(device, game)) Sessions.AssignDevice(device, other);
        var player = Sessions.PlayerOfDevice(device, game);
        if (other == player) return player;
        if (other is not null)
        {
            if (!force) throw new Refusal(ErrorReason.LinkAccount_GamerIdWillChange, other.Name);
            Move(device, other);
            return other;
        }
        game.Database.Run("DELETE FROM links WHERE kind = ?1 AND player = ?2", (int)kind, player.Id);
        game.Database.Run("INSERT OR REPLACE INTO links (kind, id, player) VALUES (?1, ?2, ?3)", (int)kind, account, player.Id);
        return player;
    }

    /// <summary>Removes the link. A device that got its player by the link returns to its original player.</summary>
    public static Player Unlink(LinkedAccountType kind, string account, bool force, AuthRequest device, GameState game)
    {
        var player = Sessions.PlayerOfDevice(device, game);
        var originalId = game.Database.Get<string>("SELECT home FROM devices WHERE token = ?1", GameState.Digest(device.Dat));
        var original = originalId is null || originalId == player.Id ? null : game.Find(originalId);
        if (original is not null && !force) throw new Refusal(ErrorReason.LinkAccount_GamerIdWillChange, original.Name);
        game.Database.Run("DELETE FROM links WHERE kind = ?1 AND id = ?2 AND player = ?3", (int)kind, account, player.Id);
        if (original is null) return player;
        Move(device, original);
        return original;
    }

    private static void Move(AuthRequest device, Player player) =>
        player.Game.Database.Run("UPDATE devices SET player = ?1 WHERE token = ?2", player.Id, GameState.Digest(device.Dat));

    /// <summary>The format of account names. On the local platform the token is the account's name.</summary>
    [GeneratedRegex(@"^[\w.@+-]{3,100}$")]
    private static partial Regex AccountNames();
}
