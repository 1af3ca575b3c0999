using QV.Protocol;

namespace QV.Server;

/// <summary>
/// What may be bought with the server's own billing service, in cents. It grows each week. Without it, gems would be worth
/// nothing, since nobody pays with money.
/// </summary>
internal sealed class Allowance
{
    private const int Weekly = ProtocolConstants.BillingWeeklyAllowance, Largest = 2000;

    private const long Week = 7 * 24 * 60 * 60;

    private readonly string _owner;
    private readonly (int Cents, long Since) _initial;
    private readonly GameState _game;

    /// <param name="initial">The cents on the player's first day.</param>
    private Allowance(string owner, int initial, Player player)
    {
        (_owner, _game) = (owner, player.Game);
        _initial = (initial, player.Profile.BasicInfo?.Created?.ToDateTime().UnixSeconds ?? _game.UnixSeconds);
    }

    public int Cents => Load().Cents;

    /// <summary>Grows from the player's first day on, also before the first purchase.</summary>
    public static Allowance OfAccount(string account, Player player) => new(account, Weekly, player);

    /// <summary>
    /// Limits what a player can redeem, since anybody can invent accounts. It starts at the maximum, so that players with a
    /// single account never reach it before the account's own.
    /// </summary>
    public static Allowance OfPlayer(Player player) => new(OwnerOf(player), Largest, player);

    /// <summary>Forgets what a player has redeemed.</summary>
    public static void Remove(Player player) => player.Game.Database.Run("DELETE FROM allowances WHERE account = ?1", OwnerOf(player));

    private static string OwnerOf(Player player) => $"player {player.Id}";

    /// <summary>Returns false, and takes nothing, if not enough is left.</summary>
    public bool TryPay(int cents)
    {
        var (saved, since) = Load();
        if (saved < cents) return false;
        _game.Database.Run("INSERT OR REPLACE INTO allowances (account, cents, since) VALUES (?1, ?2, ?3)", _owner, saved - cents, since);
        return true;
    }

    private (int Cents, long Since) Load()
    {
        var now = _game.UnixSeconds;
        var rows = _game.Database.All("SELECT cents, since FROM allowances WHERE account = ?1",
            static row => (Cents: row.GetInt32(0), Since: row.GetInt64(1)), _owner);
        var saved = rows is [var row] ? row : _initial;
        // The machine's clock was ahead. The allowance grows again from now on.
        if (saved.Since > now) _game.Database.Run("UPDATE allowances SET since = ?2 WHERE account = ?1", _owner, saved.Since = now);
        var weeks = (now - saved.Since) / Week;
        return ((int)Math.Min(Largest, saved.Cents + weeks * Weekly), saved.Since + weeks * Week);
    }
}
