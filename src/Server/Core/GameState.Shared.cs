using QV.Wire;

namespace QV.Server;

public sealed partial class GameState
{
    private readonly Dictionary<(string Kind, string Id), (Record Record, byte[] Stored)> _shared = [];

    /// <summary>The balances of currencies that all players share.</summary>
    internal OrderedMap<string, Profile.Currency> GlobalCurrencies
    {
        get
        {
            var balances = Shared<GlobalBalances>("").Currencies;
            foreach (var (id, currency) in Config.Currencies)
                if (currency.IsGlobal && !balances.ContainsKey(id)) balances[id] = Balances.New(currency, currency.MaxValue, Now);
            return balances;
        }
    }

    /// <summary>
    /// Returns the record of that id, of a kind that belongs to no single player, such as a guild. Changes are saved with
    /// those of the players. A record that doesn't exist yet begins empty.
    /// </summary>
    public T Shared<T>(string id) where T : Record, new() => FindShared<T>(id) ?? Keep(id, new T(), []);

    public T AddShared<T>(string id, T record) where T : Record, new() => Keep(id, record, []);

    public T? FindShared<T>(string id) where T : Record, new()
    {
        var kind = KindOf<T>();
        if (_shared.TryGetValue((kind, id), out var loaded)) return (T)loaded.Record;
        if (_database.Get<object>("SELECT value FROM shared WHERE kind = ?1 AND id = ?2", kind, id) is not { } value) return null;
        var stored = Stored.BytesOf(value);
        T record;
        try { record = Keep(id, Stored.Read(stored, id, kind, new T()), stored); }
        catch (TProtocolException error) { return DropUnreadable<T>(id, stored, error); }
        if (record is SharedRaidBoss raid) raid.Boss.Setup(Config, Now);
        CorrectClock(record);
        return record;
    }

    /// <summary>Whether there is such a record. Doesn't load it.</summary>
    public bool HasShared<T>(string id) where T : Record, new() =>
        _shared.ContainsKey((KindOf<T>(), id))
            || _database.Get<string>("SELECT id FROM shared WHERE kind = ?1 AND id = ?2", KindOf<T>(), id) is not null;

    public void RemoveShared<T>(string id) where T : Record, new()
    {
        _shared.Remove((KindOf<T>(), id));
        _database.Run("DELETE FROM shared WHERE kind = ?1 AND id = ?2", KindOf<T>(), id);
    }

    /// <summary>Returns the ids of stored records in a range, without loading them.</summary>
    /// <param name="to">The first id after the range.</param>
    public List<string> FindSharedIds<T>(string from, string to) where T : Record, new() =>
        _database.All("SELECT id FROM shared WHERE kind = ?1 AND id >= ?2 AND id < ?3", static row => row.GetString(0), KindOf<T>(), from, to);

    /// <summary>
    /// Removes a record that was damaged before records had checksums, and keeps a copy for support. Guilds are created again, other records begin anew.
    /// </summary>
    private T? DropUnreadable<T>(string id, byte[] stored, TProtocolException error) where T : Record, new()
    {
        Log($"{KindOf<T>()} of {id} can't be read, and is replaced: {error.Message}");
        _database.Run("INSERT OR REPLACE INTO unreadable (player, member, value) VALUES (?1, ?2, ?3)", id, KindOf<T>(), stored);
        RemoveShared<T>(id);
        if (typeof(T) != typeof(Guild)) return null;
        RepairedLinks.RestoreMembers(id, this);
        return FindShared<T>(id);
    }

    private static string KindOf<T>() where T : Record, new() => new T().Shape.WireName;

    private T Keep<T>(string id, T record, byte[] stored) where T : Record, new()
    {
        _shared[(KindOf<T>(), id)] = (record, stored);
        return record;
    }

    private void SaveShared()
    {
        foreach (var ((kind, id), (record, stored)) in _shared.ToArray())
        {
            var value = Stored.Write(record, id, kind);
            if (value.AsSpan().SequenceEqual(stored)) continue;
            _database.Run("INSERT OR REPLACE INTO shared (kind, id, value) VALUES (?1, ?2, ?3)", kind, id, value);
            _shared[(kind, id)] = (record, value);
            if (record is Guild guild) List(guild);
        }
    }
}
