namespace QV.Server;

/// <summary>The list of all guilds, for searches. No two have the same name or tag.</summary>
public sealed partial class GameState
{
    /// <summary>The number of guilds that are loaded for a list, besides those of bots. Each takes half a millisecond.</summary>
    private const int MostCompared = 50;

    /// <summary>Finds a guild by its name in any letter case.</summary>
    public Guild? FindGuildByName(string name) =>
        _database.Get<string>("SELECT id FROM guilds WHERE name = ?1", DatabaseVersions.KeyOf(name)) is { } id ? FindShared<Guild>(id) : null;

    /// <param name="guildId">A guild that may have the name.</param>
    public bool IsGuildNameTaken(string name, string guildId) =>
        _database.Get<string>("SELECT id FROM guilds WHERE name = ?1 AND id <> ?2", DatabaseVersions.KeyOf(name), guildId) is not null;

    /// <inheritdoc cref="IsGuildNameTaken"/>
    public bool IsGuildTagTaken(string tag, string guildId) =>
        _database.Get<string>("SELECT id FROM guilds WHERE tag = ?1 AND id <> ?2", DatabaseVersions.KeyOf(tag), guildId) is not null;

    /// <summary>
    /// Finds guilds that have room and take players, in random order. Those with real players come first, but those whose players stay away last, since
    /// newcomers would be alone there.
    /// </summary>
    /// <param name="location">Empty for any.</param>
    public List<Guild> FindOpenGuilds(string location, int limit)
    {
        const string isOpen = "join_type <> ?1 AND members < ?2 AND (?3 = '' OR location = ?3)";
        var ofBots = string.Join(',', Rules.Guilds.Select(static guild => guild.Info.GuildId));
        object[] values = [(int)QV.Config.GuildJoinType.InviteOnly, Config.GuildSettings.MaxMemberCount, location, ofBots];
        return [.. PickGuilds(MostCompared, $"instr(?4, id) = 0 AND {isOpen}", values).Concat(PickGuilds(limit, $"instr(?4, id) > 0 AND {isOpen}", values))
            .OrderBy(guild => guild.HasPresentPlayers(this) ? 0 : guild.IsOfBots(this) ? 1 : 2).ThenBy(_ => Random.Next()).Take(limit)];
    }

    /// <summary>Finds guilds with real players, in random order.</summary>
    public List<Guild> FindGuildsWithPlayers(int members, int limit) => PickGuilds(limit, "players > 0 AND members >= ?1", members);

    internal void DeleteGuild(Guild guild)
    {
        RemoveShared<Guild>(guild.Info.GuildId);
        RemoveShared<Agenda>(guild.Info.GuildId);
        Standings.RemoveGuild(guild.Info.GuildId);
        _database.Run("DELETE FROM guilds WHERE id = ?1", guild.Info.GuildId);
    }

    /// <summary>Shuffles here and not in SQL, so that the server's random numbers decide.</summary>
    private List<Guild> PickGuilds(int limit, string conditions, params object[] values)
    {
        var ids = _database.All($"SELECT id FROM guilds WHERE {conditions} ORDER BY name", static row => row.GetString(0), values).ToArray();
        Random.Shuffle(ids);
        return [.. ids.Take(limit).Select(FindShared<Guild>).OfType<Guild>()];
    }

    /// <summary>If another row has the name already, that row is damaged, and is replaced too.</summary>
    private void List(Guild guild)
    {
        var info = guild.Info;
        _database.Run("""
            INSERT OR REPLACE INTO guilds (id, name, tag, location, join_type, members, players) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)
            """, info.GuildId, DatabaseVersions.KeyOf(info.Display), DatabaseVersions.KeyOf(info.DisplayTag), info.LocationId, (int)info.JoinType,
            guild.Members.Count, guild.Members.Keys.Count(id => !IsBot(id)));
    }
}
