using QV.Protocol;

namespace QV.Server;

/// <summary>
/// An account of the server's own billing service. It belongs to a device, so players who share a machine share it. Nobody
/// pays with money: the account has a weekly allowance instead, without which gems would be worth nothing.
/// </summary>
internal sealed class BillingAccount
{
    /// <summary>In cents.</summary>
    private const int WeeklyAllowance = 500, LargestAllowance = 2000;

    private const long Week = 7 * 24 * 60 * 60;

    private readonly GameState _game;
    private readonly string _id;

    /// <param name="secret">Chosen by the device.</param>
    public BillingAccount(string secret, GameState game)
    {
        if (secret.Length == 0) throw new Refusal(ErrorReason.Unknown, "an account needs a secret");
        (_game, _id) = (game, GameState.Digest(secret));
    }

    /// <summary>The cents that are left. Null on servers for developers, which have no limit.</summary>
    public int? Allowance => _game.IsDeveloper ? null : Load().Cents;

    /// <summary>Buys a product, unless the account still has an order of it.</summary>
    /// <param name="purchaseId">The same purchase returns the same order.</param>
    /// <param name="delay">Seconds until the order is paid.</param>
    public (BillingOutcome Outcome, BillingOrder? Order) Buy(string productId, string purchaseId, int delay)
    {
        if (!_game.Rules.BillingPrices.TryGetValue(productId, out var price)) return (BillingOutcome.Unavailable, null);
        var (id, now) = ($"VNT.{GameState.Digest($"{_id} {purchaseId}")[..24]}", _game.UnixSeconds);
        var orders = ListOpen(orInclude: id);
        if (orders.Find(order => order.Id == id) is { } repeated) return Describe(repeated);
        if (orders.Find(order => order.Product == productId && IsOpen(order)) is { } owned)
            return owned.Paid > now ? Describe(owned) : (BillingOutcome.AlreadyOwned, null);
        if (!TryPay(price.Cents)) return (BillingOutcome.OverAllowance, null);

        var paid = now + delay;
        object ends = price.IsSetDays ? paid + price.Days * 24L * 60 * 60 : DBNull.Value;
        _game.Database.Run("INSERT INTO orders (id, account, product, paid, ends) VALUES (?1, ?2, ?3, ?4, ?5)", id, _id, productId, paid, ends);
        return Describe(new(id, productId, paid, ends as long?));
    }

    public List<BillingProduct> ListProducts()
    {
        var owned = ListOpen().Where(IsOpen).Select(static order => order.Product).ToHashSet();
        return [.. _game.Rules.BillingPrices.Select(entry => new BillingProduct(entry.Key, entry.Value.Cents, owned.Contains(entry.Key)))];
    }

    /// <summary>Returns the orders that are paid and not consumed, and on request the running subscriptions.</summary>
    public List<BillingOrder> ListOrders(bool withSubscriptions) =>
        [.. ListOpen()
            .Where(order => order.Paid <= _game.UnixSeconds && (order.Ends is not { } end || (withSubscriptions && end > _game.UnixSeconds))).Select(Sign)];

    /// <summary>Returns the seconds until the next pending order is paid. Null if there is none.</summary>
    public int? FindNextPayment() => (int?)ListOpen().Where(order => order.Paid > _game.UnixSeconds).Min(order => (long?)(order.Paid - _game.UnixSeconds));

    public void Consume(string orderId) => _game.Database.Run("UPDATE orders SET consumed = 1 WHERE id = ?1 AND account = ?2 AND ends IS NULL", orderId, _id);

    /// <summary>Whether the product can't be bought again yet.</summary>
    private bool IsOpen(Order order) => order.Ends is not { } end || end > _game.UnixSeconds;

    private (BillingOutcome, BillingOrder?) Describe(Order order) =>
        order.Paid > _game.UnixSeconds ? (BillingOutcome.Pending, null) : (BillingOutcome.Paid, Sign(order));

    private BillingOrder Sign(Order order)
    {
        DateTime? end = order.Ends is { } ends ? DateTime.UnixEpoch.AddSeconds(ends) : null;
        var (text, signature) = SignedReceipts.Write(new(order.Id, order.Product, end), DateTime.UnixEpoch.AddSeconds(order.Paid), _game);
        return new(order.Id, order.Product, end is not null, text, signature);
    }

    /// <param name="orInclude">An order that is listed even if it was consumed.</param>
    private List<Order> ListOpen(string orInclude = "") => _game.Database.All(
        "SELECT id, product, paid, ends FROM orders WHERE account = ?1 AND (consumed = 0 OR id = ?2) ORDER BY paid, id",
        static row => new Order(row.GetString(0), row.GetString(1), row.GetInt64(2), row.IsDBNull(3) ? null : row.GetInt64(3)), _id, orInclude);

    private bool TryPay(int cents)
    {
        if (_game.IsDeveloper) return true;
        var (saved, since) = Load();
        if (saved < cents) return false;
        _game.Database.Run("INSERT OR REPLACE INTO allowances (account, cents, since) VALUES (?1, ?2, ?3)", _id, saved - cents, since);
        return true;
    }

    private (int Cents, long Since) Load()
    {
        var now = _game.UnixSeconds;
        var rows = _game.Database.All("SELECT cents, since FROM allowances WHERE account = ?1",
            static row => (Cents: row.GetInt32(0), Since: row.GetInt64(1)), _id);
        if (rows is not [var saved]) return (WeeklyAllowance, now);
        var weeks = Math.Max(0, (now - saved.Since) / Week);
        return ((int)Math.Min(LargestAllowance, saved.Cents + weeks * WeeklyAllowance), saved.Since + weeks * Week);
    }

    /// <param name="Paid">Unix seconds. Pending orders are paid in the future.</param>
    /// <param name="Ends">The same, for subscriptions.</param>
    private sealed record Order(string Id, string Product, long Paid, long? Ends);
}
