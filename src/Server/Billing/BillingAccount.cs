using QV.Protocol;

namespace QV.Server;

/// <summary>
/// An account of the server's own billing service, as a player uses it. It belongs to a device, so players who share a machine
/// share it. Nobody pays with money: purchases count against an <see cref="Allowance"/> instead.
/// </summary>
internal sealed class BillingAccount
{
    /// <summary>The longest delay of a payment, in seconds.</summary>
    public const int LongestDelay = 60 * 60;

    private readonly Player _player;
    private readonly string _id;

    /// <param name="secret">Chosen by the device.</param>
    public BillingAccount(string secret, Player player)
    {
        if (secret.Length == 0) throw new Refusal(ErrorReason.Unknown, "an account needs a secret");
        (_player, _id) = (player, GameState.Digest(secret));
    }

    /// <summary>The cents that are left. Null on servers for developers, which have no limit.</summary>
    public int? CentsLeft => Game.IsDeveloper ? null : Math.Min(Own.Cents, Allowance.OfPlayer(_player).Cents);

    private GameState Game => _player.Game;
    private Allowance Own => Allowance.OfAccount(_id, _player);

    /// <summary>Buys a product, unless the account still has an order of it.</summary>
    /// <param name="purchaseId">The same purchase returns the same order.</param>
    /// <param name="delay">Seconds until the order is paid.</param>
    public (BillingOutcome Outcome, BillingOrder? Order) Buy(string productId, string purchaseId, int delay)
    {
        if (!Game.Rules.BillingPrices.TryGetValue(productId, out var price)) return (BillingOutcome.Unavailable, null);
        var (id, now) = ($"VNT.{GameState.Digest($"{_id} {purchaseId}")[..24]}", Game.UnixSeconds);
        var orders = ListOpen(orInclude: id);
        if (orders.Find(order => order.Id == id) is { } repeated) return Describe(repeated);
        if (orders.Find(order => order.Product == productId && IsOpen(order)) is { } owned)
            return owned.Paid > now ? Describe(owned) : (BillingOutcome.AlreadyOwned, null);
        if (CentsLeft is { } left && (left < price.Cents || !Own.TryPay(price.Cents))) return (BillingOutcome.OverAllowance, null);

        var paid = now + delay;
        object ends = price.IsSetDays ? paid + price.Days * 24L * 60 * 60 : DBNull.Value;
        Game.Database.Run("INSERT INTO orders (id, account, product, paid, ends) VALUES (?1, ?2, ?3, ?4, ?5)", id, _id, productId, paid, ends);
        return Describe(new(id, productId, paid, ends as long?));
    }

    public List<BillingProduct> ListProducts()
    {
        var owned = ListOpen().Where(IsOpen).Select(static order => order.Product).ToHashSet();
        return [.. Game.Rules.BillingPrices.Select(entry => new BillingProduct(entry.Key, entry.Value.Cents, owned.Contains(entry.Key)))];
    }

    /// <summary>Returns the orders that are paid and not consumed, and on request the running subscriptions.</summary>
    public List<BillingOrder> ListOrders(bool withSubscriptions) =>
        [.. ListOpen()
            .Where(order => order.Paid <= Game.UnixSeconds && (order.Ends is not { } end || (withSubscriptions && end > Game.UnixSeconds))).Select(Sign)];

    /// <summary>Returns the seconds until the next pending order is paid. Null if there is none.</summary>
    public int? FindNextPayment() => (int?)ListOpen().Where(order => order.Paid > Game.UnixSeconds).Min(order => (long?)(order.Paid - Game.UnixSeconds));

    public void Consume(string orderId) => Game.Database.Run("UPDATE orders SET consumed = 1 WHERE id = ?1 AND account = ?2 AND ends IS NULL", orderId, _id);

    /// <summary>Whether the product can't be bought again yet.</summary>
    private bool IsOpen(Order order) => order.Ends is not { } end || end > Game.UnixSeconds;

    private (BillingOutcome, BillingOrder?) Describe(Order order) =>
        order.Paid > Game.UnixSeconds ? (BillingOutcome.Pending, null) : (BillingOutcome.Paid, Sign(order));

    private BillingOrder Sign(Order order)
    {
        DateTime? end = order.Ends is { } ends ? DateTime.UnixEpoch.AddSeconds(ends) : null;
        var (text, signature) = SignedReceipts.Write(new(order.Id, order.Product, end), DateTime.UnixEpoch.AddSeconds(order.Paid), Game);
        return new(order.Id, order.Product, end is not null, text, signature);
    }

    /// <param name="orInclude">An order that is listed even if it was consumed.</param>
    private List<Order> ListOpen(string orInclude = "") => Game.Database.All("""
        SELECT id, product, paid, ends, EXISTS (SELECT 1 FROM redeemed WHERE order_id = orders.id) FROM orders
        WHERE account = ?1 AND (consumed = 0 OR id = ?2) ORDER BY paid, id
        """, row => new Order(row.GetString(0), row.GetString(1), CorrectClock(row.GetInt64(2)),
            row.IsDBNull(3) ? null : row.GetBoolean(4) ? row.GetInt64(3) : EndOfNew(row.GetInt64(2), row.GetInt64(3))), _id, orInclude);

    /// <summary>The time of a subscription begins when the player gets it, however long that takes.</summary>
    private long EndOfNew(long paid, long ends) => Math.Max(CorrectClock(paid), Game.UnixSeconds) + ends - paid;

    /// <summary>What was bought while the machine's clock was ahead is paid, and not pending until then.</summary>
    private long CorrectClock(long paid) => paid > Game.UnixSeconds + LongestDelay ? Game.UnixSeconds : paid;

    /// <param name="Paid">Unix seconds. Pending orders are paid in the future.</param>
    /// <param name="Ends">The same, for subscriptions.</param>
    private sealed record Order(string Id, string Product, long Paid, long? Ends);
}
