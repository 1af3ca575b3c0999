namespace QV.Server;

/// <summary>
/// The tables, and the steps from each version of them to the next. Never change released steps: add a new one instead.
/// Added and removed fields of records need no step, since stored records are read leniently.
/// </summary>
internal static class DatabaseVersions
{
    /// <summary>
    /// Far above the limits for names. Normalising a longer text could block the server, since the time grows with the
    /// square of its accents.
    /// </summary>
    private const int LongestName = 400;

    /// <summary>Records of earlier versions have no checksums.</summary>
    public const int FirstWithChecksums = 11;

    private static readonly Action<Database>[] Steps =
        [CreateTables, AddSharedRecords, SeparateResponses, CompareNamesInAllScripts, AddCardsAndGuilds, AddPurchases, AddStandings, IndexAccounts,
            RemoveDeletedPlayers, RewriteAfterDeletions, AddChecksums, KeepFinalPlaces, ListRaidBosses, TellOfBackups, IndexResponses,
            KeepFewRivals];

    /// <summary>Whether another version of the program has written the database.</summary>
    public static bool IsForeign(Database database) =>
        database.Get<long>("PRAGMA user_version") != Steps.Length && database.Get<long>("SELECT count(*) FROM sqlite_master") > 0;

    /// <returns>A warning if a newer version of the program has written the database; otherwise null.</returns>
    public static string? Update(Database database)
    {
        var version = (int)database.Get<long>("PRAGMA user_version");
        if (version > Steps.Length) return "The database was written by a newer version of the game. Data that this version doesn't know may be lost.";
        foreach (var step in Steps.Skip(version)) step(database);
        if (version < Steps.Length) database.Run($"PRAGMA user_version = {Steps.Length}");
        return null;
    }

    /// <summary>Whether the file may still contain accounts that were deleted, outside of its rows.</summary>
    public static bool HasDeletedAccounts(Database database) => database.Get<long>("SELECT EXISTS (SELECT 1 FROM deletions)") == 1;

    /// <summary>To be called after the file was rewritten.</summary>
    public static void ForgetDeletedAccounts(Database database) => database.Run("DELETE FROM deletions");

    /// <summary>How names are compared: letters that differ only in case or encoding are the same.</summary>
    public static string KeyOf(string name) => name.Length > LongestName ? name : name.Normalize(System.Text.NormalizationForm.FormKC).ToUpperInvariant();

    /// <summary>The first version was not numbered, so its tables may exist already.</summary>
    private static void CreateTables(Database database) => database.Run("""
        CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE COLLATE NOCASE, revision INTEGER NOT NULL,
            notes BLOB NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS members (player TEXT NOT NULL, member INTEGER NOT NULL, revision INTEGER NOT NULL, value BLOB NOT NULL,
            PRIMARY KEY (player, member)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS devices (token TEXT PRIMARY KEY, player TEXT NOT NULL, home TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS codes (device TEXT PRIMARY KEY, code TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS links (kind INTEGER NOT NULL, id TEXT NOT NULL, player TEXT NOT NULL, PRIMARY KEY (kind, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions (token TEXT PRIMARY KEY, player TEXT NOT NULL, device TEXT NOT NULL, expires INTEGER NOT NULL,
            replaced INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
        """);

    private static void AddSharedRecords(Database database) => database.Run("""
        CREATE TABLE IF NOT EXISTS shared (kind TEXT NOT NULL, id TEXT NOT NULL, value BLOB NOT NULL, PRIMARY KEY (kind, id)) WITHOUT ROWID;
        CREATE TABLE unreadable (player TEXT NOT NULL, member TEXT NOT NULL, value BLOB NOT NULL, PRIMARY KEY (player, member)) WITHOUT ROWID;
        """);

    /// <summary>Drops the former responses, which held session tokens and were keyed by request id alone.</summary>
    private static void SeparateResponses(Database database) => database.Run("""
        DROP TABLE IF EXISTS answers;
        CREATE TABLE responses (request TEXT NOT NULL, player TEXT NOT NULL, path TEXT NOT NULL, session TEXT NOT NULL, time INTEGER NOT NULL,
            payload BLOB NOT NULL, PRIMARY KEY (request, player)) WITHOUT ROWID;
        CREATE INDEX responses_by_time ON responses (time);
        """);

    /// <summary>SQLite itself ignores the case of English letters only. Players whose names are now equal are renamed: the later one gets a number.</summary>
    private static void CompareNamesInAllScripts(Database database)
    {
        database.Run("""
            CREATE TABLE renamed (id TEXT PRIMARY KEY, name TEXT NOT NULL, key TEXT NOT NULL UNIQUE, revision INTEGER NOT NULL,
                notes BLOB NOT NULL) WITHOUT ROWID;
            """);
        foreach (var (id, name, revision, notes) in database.All("SELECT id, name, revision, notes FROM players",
                     row => (row.GetString(0), row.GetString(1), row.GetInt64(2), (byte[])row[3])))
        {
            var free = name;
            for (var number = 2; database.Get<string>("SELECT id FROM renamed WHERE key = ?1", KeyOf(free)) is not null; number++) free = $"{name}{number}";
            database.Run("INSERT INTO renamed (id, name, key, revision, notes) VALUES (?1, ?2, ?3, ?4, ?5)", id, free, KeyOf(free), revision, notes);
        }
        database.Run("DROP TABLE players; ALTER TABLE renamed RENAME TO players");
    }

    /// <summary>The cards themselves are written when players are loaded.</summary>
    private static void AddCardsAndGuilds(Database database)
    {
        database.Run("""
            ALTER TABLE players ADD COLUMN card BLOB;
            ALTER TABLE players ADD COLUMN level INTEGER NOT NULL DEFAULT 0;
            ALTER TABLE players ADD COLUMN active INTEGER NOT NULL DEFAULT 0;
            ALTER TABLE players ADD COLUMN bot INTEGER NOT NULL DEFAULT 0;
            CREATE INDEX players_by_level ON players (bot, level, active);
            CREATE TABLE guilds (id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE, tag TEXT NOT NULL UNIQUE, location TEXT NOT NULL,
                join_type INTEGER NOT NULL, members INTEGER NOT NULL, players INTEGER NOT NULL) WITHOUT ROWID;
            """);
        const int basicInfo = 10, stats = 11;
        foreach (var (id, member, value) in database.All($"SELECT player, member, value FROM members WHERE member IN ({basicInfo}, {stats})",
                     static row => (row.GetString(0), row.GetInt32(1), (byte[])row[2])))
        {
            try
            {
                var profile = Stored.Read(value, new Profile.Player());
                if (member == stats) database.Run("UPDATE players SET level = ?2 WHERE id = ?1", id, profile.Stats!.Level);
                else
                {
                    var active = profile.BasicInfo!.LastActivity.ToDateTime().UnixSeconds;
                    database.Run("UPDATE players SET active = ?2 WHERE id = ?1", id, active);
                }
            }
            catch (Wire.TProtocolException)
            {
                // Loading the player replaces damaged members, and reports them.
            }
        }
    }

    /// <summary>Orders belong to accounts of devices. Redeemed orders are kept when their player is deleted.</summary>
    private static void AddPurchases(Database database) => database.Run("""
        CREATE TABLE secrets (name TEXT PRIMARY KEY, value BLOB NOT NULL) WITHOUT ROWID;
        CREATE TABLE allowances (account TEXT PRIMARY KEY, cents INTEGER NOT NULL, since INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE orders (id TEXT PRIMARY KEY, account TEXT NOT NULL, product TEXT NOT NULL, paid INTEGER NOT NULL, ends INTEGER,
            consumed INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
        CREATE INDEX open_orders ON orders (account) WHERE consumed = 0;
        CREATE TABLE redeemed (order_id TEXT PRIMARY KEY, player TEXT NOT NULL, product TEXT NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID;
        """);

    /// <summary>
    /// The lead is the negative score, so that the index begins with the best. Of earlier seasons, only what isn't paid yet
    /// and the last one are kept.
    /// </summary>
    private static void AddStandings(Database database) => database.Run("""
        CREATE TABLE standings (leaderboard TEXT NOT NULL, season INTEGER NOT NULL, entrant TEXT NOT NULL, league TEXT NOT NULL, division INTEGER NOT NULL,
            lead INTEGER NOT NULL, reached INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (leaderboard, season, entrant)) WITHOUT ROWID;
        CREATE INDEX standings_by_score ON standings (leaderboard, season, league, division, lead, reached, entrant);
        CREATE INDEX standings_by_entrant ON standings (entrant, paid);
        CREATE TABLE divisions (leaderboard TEXT NOT NULL, season INTEGER NOT NULL, league TEXT NOT NULL, number INTEGER NOT NULL, ends INTEGER NOT NULL,
            closes INTEGER NOT NULL, usual INTEGER NOT NULL, company TEXT NOT NULL, entrants INTEGER NOT NULL,
            PRIMARY KEY (leaderboard, season, league, number)) WITHOUT ROWID;
        CREATE TABLE contributions (leaderboard TEXT NOT NULL, season INTEGER NOT NULL, guild TEXT NOT NULL, player TEXT NOT NULL, score INTEGER NOT NULL,
            reached INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (leaderboard, season, guild, player)) WITHOUT ROWID;
        CREATE INDEX contributions_by_player ON contributions (player, paid);
        """);

    /// <summary>Each sign-in searches sessions and links, and the deletion of an account all of these.</summary>
    private static void IndexAccounts(Database database) => database.Run("""
        CREATE INDEX sessions_by_player ON sessions (player);
        CREATE INDEX sessions_by_device ON sessions (device);
        CREATE INDEX sessions_by_end ON sessions (expires);
        CREATE INDEX links_by_player ON links (player);
        CREATE INDEX devices_by_player ON devices (player);
        CREATE INDEX responses_by_player ON responses (player);
        """);

    /// <summary>Earlier versions kept these rows when a player was deleted.</summary>
    private static void RemoveDeletedPlayers(Database database) => database.Run("""
        UPDATE redeemed SET player = '' WHERE player NOT IN (SELECT id FROM players);
        DELETE FROM allowances WHERE account LIKE 'player %' AND substr(account, 8) NOT IN (SELECT id FROM players);
        DELETE FROM codes WHERE device NOT IN (SELECT token FROM devices);
        """);

    /// <summary>
    /// The table has a row for each deletion after which the file has to be rewritten. Earlier versions never did that, nor did they
    /// overwrite what they deleted.
    /// </summary>
    private static void RewriteAfterDeletions(Database database) => database.Run("""
        CREATE TABLE deletions (time INTEGER PRIMARY KEY);
        INSERT INTO deletions SELECT 0 WHERE EXISTS (SELECT 1 FROM players);
        """);

    /// <summary>Records that are damaged already stay as they are, so that they are noticed.</summary>
    private static void AddChecksums(Database database)
    {
        database.Run("""
            ALTER TABLE players ADD COLUMN members INTEGER;
            CREATE TABLE repairs (player TEXT PRIMARY KEY, backup INTEGER NOT NULL) WITHOUT ROWID;
            """);
        foreach (var (table, column, owner, kind) in new[]
                 {
                     ("members", "value", "player", "member"), ("players", "notes", "id", "'notes'"), ("players", "card", "id", "'card'"),
                     ("shared", "value", "id", "kind"),
                 })
            database.Run($"UPDATE {table} SET {column} = add_checksum({column}, {owner}, {kind}) WHERE {column} IS NOT NULL AND is_complete({column})");
        database.Run("UPDATE players SET members = (SELECT count(*) FROM members WHERE player = players.id)");
    }

    /// <summary>The rivals of divisions that are settled. The leader of a guild is the one at the end of the season.</summary>
    private static void KeepFinalPlaces(Database database) => database.Run("""
        ALTER TABLE divisions ADD COLUMN settled INTEGER NOT NULL DEFAULT 0;
        CREATE INDEX divisions_by_end ON divisions (settled, closes);
        ALTER TABLE standings ADD COLUMN leader TEXT;
        CREATE TABLE rivals (leaderboard TEXT NOT NULL, season INTEGER NOT NULL, league TEXT NOT NULL, division INTEGER NOT NULL, lead INTEGER NOT NULL,
            reached INTEGER NOT NULL, entrant TEXT NOT NULL, PRIMARY KEY (leaderboard, season, league, division, lead, reached, entrant)) WITHOUT ROWID;
        """);

    /// <summary>
    /// When raid bosses escape, so that old ones can be deleted. Earlier versions listed them all in one shared record. That also slowed down the search
    /// for others, since SQLite compares whole rows.
    /// </summary>
    private static void ListRaidBosses(Database database)
    {
        database.Run("""
            CREATE TABLE raid_bosses (id TEXT PRIMARY KEY, escapes INTEGER NOT NULL) WITHOUT ROWID;
            CREATE INDEX raid_bosses_by_escape ON raid_bosses (escapes);
            DELETE FROM shared WHERE kind = 'RaidBossCalendar';
            """);
        const string kind = nameof(SharedRaidBoss);
        foreach (var (id, value) in database.All("SELECT id, value FROM shared WHERE kind = ?1",
            static row => (row.GetString(0), Stored.BytesOf(row[1])), kind))
            database.Run("INSERT INTO raid_bosses (id, escapes) VALUES (?1, ?2)", id, EscapeOf(id, value));

        static long EscapeOf(string id, byte[] value)
        {
            try { return Stored.Read(value, id, kind, new SharedRaidBoss()).Boss.EscapeTime.ToDateTime().UnixSeconds; }
            // Loading a damaged boss restores it.
            catch (Exception error) when (error is DamagedRecordException or Wire.TProtocolException) { return DateTime.UtcNow.UnixSeconds; }
        }
    }

    /// <summary>A backup can replace single records or the whole file.</summary>
    private static void TellOfBackups(Database database) => database.Run("ALTER TABLE repairs ADD COLUMN is_whole INTEGER NOT NULL DEFAULT 0");

    /// <summary>Each request searches the old responses of its session. The player can have thousands of others, which it would read too.</summary>
    private static void IndexResponses(Database database) => database.Run("""
        DROP INDEX responses_by_player;
        CREATE INDEX responses_by_player ON responses (player, session, time);
        """);

    /// <summary>Running divisions get no more rivals. Otherwise those who came last would fall back in the middle of a season.</summary>
    private static void KeepFewRivals(Database database) =>
        database.Run("ALTER TABLE divisions ADD COLUMN has_few_rivals INTEGER NOT NULL DEFAULT 0; UPDATE divisions SET has_few_rivals = 1");
}
