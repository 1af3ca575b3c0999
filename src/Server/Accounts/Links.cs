using System.Text.RegularExpressions;
using QV.Protocol;
using QV.Protocol.Auth;

namespace QV.Server;

/// <summary>Links players to external accounts, by which they can sign in on another device.</summary>
internal static partial class Links
{
    public static List<LinkedAccount> Of(Player player) => player.Realm.Database.All("SELECT kind, id FROM links WHERE player = ?1",
        row => new LinkedAccount((LinkedAccountType)row.GetInt32(0), row.GetString(1)), player.Id);

    /// <summary>Switches to the player that is linked to the account. If there is none, links the account to the device's player.</summary>
    /// <param name="force">Whether to switch to another player without asking.</param>
    public static Player Link(LinkedAccountType kind, string account, bool force, AuthRequest device, Realm realm)
    {
        if (!AccountNames().IsMatch(account)) throw new Refusal(ErrorReason.LinkAccount_Unauthorized, "the account's token is not valid");
        // Account names are not secret, and no platform verifies them here. So only clients on this machine may use them.
        if (!realm.IsLocal) return force ? Sessions.PlayerAt(device, realm) : throw new Refusal(ErrorReason.LinkAccount_Unauthorized, "this server links no accounts");
        var linked = realm.Database.Get<string>("SELECT player FROM links WHERE kind = ?1 AND id = ?2", (int)kind, account);
        var other = linked is null ? null : realm.Find(linked);
        if (other is not null && !Sessions.IsKnown(device, realm)) Sessions.AssignDevice(device, other);
        var player = Sessions.PlayerAt(device, realm);
        if (other == player) return player;
        if (other is not null)
        {
            if (!force) throw new Refusal(ErrorReason.LinkAccount_GamerIdWillChange, other.Name);
            Move(device, other);
            return other;
        }
        realm.Database.Run("DELETE FROM links WHERE kind = ?1 AND player = ?2", (int)kind, player.Id);
        realm.Database.Run("INSERT OR REPLACE INTO links (kind, id, player) VALUES (?1, ?2, ?3)", (int)kind, account, player.Id);
        return player;
    }

    /// <summary>Removes the link. A device that got its player by the link returns to its original player.</summary>
    public static Player Unlink(LinkedAccountType kind, string account, bool force, AuthRequest device, Realm realm)
    {
        var player = Sessions.PlayerAt(device, realm);
        var home = realm.Database.Get<string>("SELECT home FROM devices WHERE token = ?1", Realm.Digest(device.Dat));
        var first = home is null || home == player.Id ? null : realm.Find(home);
        if (first is not null && !force) throw new Refusal(ErrorReason.LinkAccount_GamerIdWillChange, first.Name);
        realm.Database.Run("DELETE FROM links WHERE kind = ?1 AND id = ?2 AND player = ?3", (int)kind, account, player.Id);
        if (first is null) return player;
        Move(device, first);
        return first;
    }

    private static void Move(AuthRequest device, Player player) =>
        player.Realm.Database.Run("UPDATE devices SET player = ?1 WHERE token = ?2", player.Id, Realm.Digest(device.Dat));

    /// <summary>The format of account names. On the local platform the token is the account's name.</summary>
    [GeneratedRegex(@"^[\w.@+-]{3,100}$")]
    private static partial Regex AccountNames();
}
