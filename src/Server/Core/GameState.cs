using System.Security.Cryptography;
using System.Text;
using QV.Config;

namespace QV.Server;

/// <summary>
/// The state of the game during one request. Each player is loaded at most once, and all changes are saved together or not
/// at all.
/// </summary>
public sealed partial class GameState
{
    private readonly Database _database;
    private readonly ContentRelease _content;
    private readonly Dictionary<string, Player> _players = [];
    private readonly HashSet<string> _suggested = [];
    private Data? _config;

    /// <summary>The time at which the request is served.</summary>
    public DateTime Now { get; }

    internal ServerClock Clock { get; }

    /// <summary>What developers simulate.</summary>
    internal Simulation Simulation { get; }

    /// <summary>The id of the request that is served. It stays the same when the request is sent again.</summary>
    internal string? RequestId { get; init; }

    /// <summary>The language and version of the game that has sent the request.</summary>
    internal (string? Language, string? Version) Client { get; init; }

    /// <summary>Whether the request comes from this machine.</summary>
    internal bool IsLocal { get; init; }

    /// <summary>Whether the server was started for developers.</summary>
    internal bool IsDeveloper { get; }

    internal IReceiptReader Receipts { get; }

    public Random Random { get; }

    /// <summary>Writes to the server's log.</summary>
    public Action<string> Log { get; }

    /// <summary>The linked configuration, as the client has it.</summary>
    public Data Config => _config ??= _content.Config;

    public Rules Rules => _content.Rules;

    internal ContentRelease Content => _content;

    internal GameState(Database database, ContentRelease content, ServerClock clock, ServerOptions options)
    {
        _database = database;
        _content = content;
        Clock = clock;
        Simulation = options.Simulation;
        Now = clock.Now;
        Log = options.Log;
        Random = options.Random;
        Receipts = options.Receipts;
        IsDeveloper = options.IsDeveloper;
    }

    internal Database Database => _database;

    internal Standings Standings => field ??= new(this);

    internal WalkOns WalkOns => field ??= new(this);

    internal Troupes Troupes => field ??= new(this);

    /// <summary>Switches to the configuration of the player who sent the request.</summary>
    internal void UseTestBuckets(IReadOnlyCollection<string> testBuckets) => _config = _content.ConfigFor(testBuckets);

    public DateTimeUTC Time => DateTimeUTC.FromDateTime(Now);

    public long UnixSeconds => Now.UnixSeconds;

    public Player? Find(string id)
    {
        if (_players.TryGetValue(id, out var player)) return player;
        return Player.Load(this, id) is { } loaded ? _players[id] = loaded : null;
    }

    /// <summary>Whether there is a player with this id, without loading it.</summary>
    internal bool Exists(string id) => _database.Get<string>("SELECT id FROM players WHERE id = ?1", id) is not null;

    /// <summary>Finds a player by name, ignoring case in all scripts.</summary>
    public Player? FindByName(string name) =>
        _database.Get<string>("SELECT id FROM players WHERE key = ?1", DatabaseVersions.KeyOf(name)) is { } id ? Find(id) : null;

    public bool IsNameFree(string name) => _database.Get<string>("SELECT id FROM players WHERE key = ?1", DatabaseVersions.KeyOf(name)) is null;

    /// <summary>Returns a name that no player has yet.</summary>
    public string SuggestName()
    {
        for (var digits = 1; ; digits *= 10)
        {
            var name = Pick(Rules.FirstNames) + Pick(Rules.LastNames) + (digits > 1 ? Random.Next(digits).ToString() : "");
            // Players of the same request are not in the database yet.
            if (IsNameFree(name) && _suggested.Add(name)) return name;
        }
    }

    public Player Create() => Create(Guid.NewGuid().ToString("N"), SuggestName());

    internal Player Create(string id, string name) => _players[id] = Player.Create(this, id, name);

    /// <summary>The ids of the players that this request deletes.</summary>
    internal List<string> Deleted { get; } = [];

    public void Delete(Player player)
    {
        Deleted.Add(player.Id);
        player.LeaveGuild();
        RemoveShared<Agenda>(player.Id);
        RemoveShared<DebugData>(player.Id);
        Standings.RemovePlayer(player.Id);
        _players.Remove(player.Id);
        _database.Run("DELETE FROM codes WHERE device IN (SELECT token FROM devices WHERE player = ?1)", player.Id);
        foreach (var (table, column) in new[] { ("players", "id"), ("members", "player"), ("devices", "player"), ("links", "player"), ("sessions", "player"),
            ("responses", "player"), ("repairs", "player") })
            _database.Run($"DELETE FROM {table} WHERE {column} = ?1", player.Id);
        _database.Run("DELETE FROM unreadable WHERE player = ?1 OR instr(value, CAST(?1 AS BLOB)) > 0", player.Id);
        Allowance.Remove(player);
        // Others who share the computer can subscribe now.
        _database.Run("UPDATE orders SET consumed = 1 WHERE id IN (SELECT order_id FROM redeemed WHERE player = ?1)", player.Id);
        // The orders stay, so that nobody can redeem them again.
        _database.Run("UPDATE redeemed SET player = '' WHERE player = ?1", player.Id);
        // The device of another player can have this one as its original player.
        _database.Run("UPDATE devices SET home = player WHERE home = ?1", player.Id);
        // Profiles have a copy of the list of their guild's members. Those of players are updated when they play, those of bots here.
        foreach (var bot in _database.All("""
                     SELECT DISTINCT player FROM members JOIN players ON players.id = player WHERE bot = 1 AND instr(value, CAST(?1 AS BLOB)) > 0
                     """, static row => row.GetString(0), player.Id))
            _ = Find(bot)?.Profile;
        RewriteLater();
    }

    /// <summary>Call this when data of a deleted player was removed, so that it doesn't stay in unused parts of the file.</summary>
    internal void RewriteLater() => _database.Run("INSERT OR IGNORE INTO deletions VALUES (?1)", UnixSeconds);

    /// <summary>The bots: they help in missions, accept friendships and fill lists.</summary>
    public IEnumerable<Player> Bots => Rules.Bots.Select(bot => Find(bot.BasicInfo!.GamerId)).OfType<Player>();

    public bool IsBot(string id) => _content.Bots.ContainsKey(id);

    /// <summary>Whether it is a bot that plays. Some others haven't been seen for a month.</summary>
    public bool IsActiveBot(string id) => IsBot(id) && !Rules.AbsentBots.Contains(id);

    public T Pick<T>(IReadOnlyList<T> items) => items[Random.Next(items.Count)];

    /// <summary>Draws an item with a probability in proportion to its weight. At least one must be positive.</summary>
    public T PickWeighted<T>(IReadOnlyCollection<T> items, Func<T, int> weightOf)
    {
        var roll = Random.Next(items.Sum(weightOf));
        return items.First(item => (roll -= weightOf(item)) < 0);
    }

    /// <summary>Hashes a secret. Only the hash is stored.</summary>
    internal static string Digest(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    internal void Save()
    {
        foreach (var player in _players.Values) player.Save();
        SaveShared();
    }
}
