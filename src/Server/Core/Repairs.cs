namespace QV.Server;

/// <summary>Remembers the players who have to be told that their game was damaged. Each is told once, when signing in.</summary>
internal static class Repairs
{
    /// <summary>Stands for whoever signs in first, if all players were lost.</summary>
    private const string Anybody = "";

    /// <param name="shared">A record that belongs to all players whose ids it contains, or nothing.</param>
    /// <param name="backup">When the backup was made that has replaced the damaged part. Null if there was none.</param>
    public static void Add(Database database, string player, byte[] shared, DateTime? backup) => database.Run("""
        INSERT INTO repairs (player, backup, is_whole) SELECT id, ?3, 0 FROM players WHERE bot = 0 AND (id = ?1 OR instr(?2, CAST(id AS BLOB)) > 0)
        ON CONFLICT (player) DO UPDATE SET backup = min(backup, ?3)
        """, player, shared, backup?.UnixSeconds ?? 0);

    /// <summary>Tells all players that the whole file was replaced.</summary>
    /// <param name="backup">When the backup was made that has replaced it. Null if there was none.</param>
    public static void AddAll(Database database, DateTime? backup)
    {
        const string insert = "INSERT OR REPLACE INTO repairs (player, backup, is_whole)";
        if (backup is { } time) database.Run($"{insert} SELECT id, ?1, 1 FROM players WHERE bot = 0", time.UnixSeconds);
        else database.Run($"{insert} VALUES (?1, 0, 1)", Anybody);
    }

    public static bool Has(Player player) => player.Game.Database.Get<string>("SELECT player FROM repairs WHERE player = ?1", player.Id) is not null;

    /// <summary>Returns what to tell the player, and forgets it. Null if there is nothing.</summary>
    public static Restoration? Take(Player player) =>
        player.Game.Database.All("DELETE FROM repairs WHERE player IN (?1, ?2) RETURNING is_whole, backup",
            static row => new Restoration(row.GetBoolean(0), row.GetInt64(1) is > 0 and var time ? DateTime.UnixEpoch.AddSeconds(time) : null),
            player.Id, Anybody).FirstOrDefault();
}
