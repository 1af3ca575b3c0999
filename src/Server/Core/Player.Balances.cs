using QV.Config;
using QV.Profile;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>Returns the current balance of a currency, wherever it is stored. It is 0 for unknown currencies.</summary>
    public long AmountOf(string currency) => BalanceOf(currency)?.AmountAt(Game.Now) ?? 0;

    /// <summary>Returns how many of an item the player has. Heroes and relics are counted by their configuration id, at any level.</summary>
    public long AmountOf(LootItemType type, string id) => type switch
    {
        LootItemType.Currency => AmountOf(id),
        LootItemType.Hero => Heroes.Values.Count(hero => hero.ConfigHeroId == id),
        LootItemType.Relic => Relics.Values.Count(relic => relic.ConfigRelicId == id),
        LootItemType.Skin => Profile.Skins?.ContainsKey(id) == true ? 1 : 0,
        _ => StockOf(type)?.GetValueOrDefault(id) ?? 0,
    };

    /// <returns>False if the balance is too low. Nothing is taken then.</returns>
    public bool TryPay(string currency, long amount) => TryPay(LootItemType.Currency, currency, amount);

    /// <inheritdoc cref="TryPay(string, long)"/>
    /// <param name="type">Anything that is counted. Heroes and relics are taken with <see cref="RemoveHero"/> and <see cref="RemoveRelic"/>.</param>
    public bool TryPay(LootItemType type, string id, long amount) => TryPay([new Reward(id, type, amount)]);

    /// <summary>Takes a price, or refuses the request.</summary>
    /// <exception cref="Refusal">The balance is too low.</exception>
    public void Charge(string currency, long amount) => Charge([new Reward(currency, LootItemType.Currency, amount)]);

    /// <inheritdoc cref="Charge(string, long)"/>
    public void Charge(IReadOnlyCollection<Reward> price)
    {
        // The client's clock may be ahead, and with it a balance that refills.
        if (!TryPay(price)) throw Refusal.ForPlayer(this, ServerTexts.TooExpensive);
    }

    /// <summary>Pays a price of several items, either in full or not at all.</summary>
    public bool TryPay(IReadOnlyCollection<Reward> price)
    {
        foreach (var item in price)
        {
            ArgumentOutOfRangeException.ThrowIfNegative(item.Amount);
            if (item.Type is LootItemType.Hero or LootItemType.Relic or LootItemType.Skin) throw new ArgumentException($"{item.Type} {item.Id} is not counted");
        }
        var total = price.GroupBy(item => (item.Type, item.Id)).ToDictionary(group => group.Key, group => group.Sum(item => item.Amount));
        if (total.Any(item => AmountOf(item.Key.Type, item.Key.Id) < item.Value)) return false;
        foreach (var ((type, id), amount) in total) Add(type, id, -amount);
        return true;
    }

    /// <summary>Items that are counted and don't change with time; null for all others.</summary>
    private OrderedMap<string, long>? StockOf(LootItemType type) => type switch
    {
        LootItemType.Catalyst => Profile.Catalysts ??= [],
        LootItemType.Gift => Gifts,
        LootItemType.Crate => Profile.Crates ??= [],
        LootItemType.Scroll => Profile.Scrolls ??= [],
        _ => null,
    };

    private void Add(LootItemType type, string id, long amount)
    {
        if (amount == 0) return;
        if (type == LootItemType.Currency)
        {
            BalanceOf(id)?.Change(amount, Game.Now);
            return;
        }
        var stock = StockOf(type) ?? throw new ArgumentException($"{type} {id} is not counted");
        stock[id] = stock.GetValueOrDefault(id) + amount;
        if (stock[id] == 0) stock.Remove(id);
    }

    /// <summary>Returns a currency of this player to the amount of new players.</summary>
    internal void ResetBalance(string id)
    {
        if (!Currencies.ContainsKey(id)) return;
        if (Game.Rules.NewPlayer.Currencies?.GetValueOrDefault(id) is { } first) Currencies[id].Change(first.Amount - AmountOf(id), Game.Now);
        else Currencies[id].Change(-AmountOf(id), Game.Now);
    }

    /// <summary>Global currencies are shared by all players, and guild currencies by the members of a guild.</summary>
    private Profile.Currency? BalanceOf(string id)
    {
        if (!Game.Config.Currencies.TryGetValue(id, out var currency)) return null;
        var balances = currency.IsGlobal ? Profile.GlobalCurrencies : currency.IsGuild ? Profile.GuildInfo?.Currencies : Currencies;
        return balances?.GetValueOrDefault(id);
    }
}
