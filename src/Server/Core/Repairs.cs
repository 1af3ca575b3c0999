namespace QV.Server;

/// <summary>Remembers the players who have to be told that a part of their game was damaged. Each is told once, when signing in.</summary>
internal static class Repairs
{
    /// <param name="shared">A record that belongs to all players whose ids it contains, or nothing.</param>
    /// <param name="backup">When the backup was made that has replaced the damaged part. Null if there was none.</param>
    public static void Add(Database database, string player, byte[] shared, DateTime? backup) => database.Run("""
        INSERT INTO repairs (player, backup) SELECT id, ?3 FROM players WHERE bot = 0 AND (id = ?1 OR instr(?2, CAST(id AS BLOB)) > 0)
        ON CONFLICT (player) DO UPDATE SET backup = min(backup, ?3)
        """, player, shared, backup?.UnixSeconds ?? 0);

    public static bool Has(Player player) => player.Game.Database.Get<string>("SELECT player FROM repairs WHERE player = ?1", player.Id) is not null;

    /// <summary>Returns what to tell the player, and forgets it. Null if there is nothing.</summary>
    public static Restoration? Take(Player player)
    {
        if (player.Game.Database.Get<long?>("DELETE FROM repairs WHERE player = ?1 RETURNING backup", player.Id) is not { } backup) return null;
        return new(null, backup == 0 ? null : DateTime.UnixEpoch.AddSeconds(backup));
    }
}
