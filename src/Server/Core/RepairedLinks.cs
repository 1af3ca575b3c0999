using Data = QV.Profile.Player;

namespace QV.Server;

/// <summary>
/// Guilds, members and friends have records that refer to each other. If one of them comes from a backup, it is older than the others, and is
/// corrected by them.
/// </summary>
internal static class RepairedLinks
{
    public static void Restore(GameState game, List<(string Owner, string Kind, bool IsDropped)> repaired)
    {
        foreach (var (id, kind, _) in repaired)
            if (kind == nameof(Guild)) RestoreMembers(id, game);
        foreach (var id in repaired.Select(static record => record.Owner).Distinct())
        {
            if (game.Find(id) is not { } player) continue;
            RestoreGuild(player);
            RestoreFriends(player);
        }
    }

    /// <summary>Lets the guild have the members whose profiles name it. A guild that no backup has is created again from a member's copy.</summary>
    public static void RestoreMembers(string id, GameState game)
    {
        var members = Find(nameof(Data.GuildBasicInfo), id, game).Where(found => found.Profile.GuildBasicInfo?.GuildId == id)
            .ToDictionary(static found => found.Player, static found => found.Profile.GuildBasicInfo!);
        if (game.FindShared<Guild>(id) is not { } guild)
        {
            var info = Find(nameof(Data.GuildInfo), id, game).Select(static found => found.Profile.GuildInfo).FirstOrDefault(info => info?.GuildId == id)
                ?? game.Rules.Guilds.Find(home => home.Info.GuildId == id)?.Info.CopySelf();
            if (info is null)
            {
                game.Database.Run("DELETE FROM guilds WHERE id = ?1", id);
                return;
            }
            guild = game.AddShared(id, new Guild { Info = info, Members = [], Chat = [], Applications = [], LootBoxDraws = [] });
        }
        if (members.Count == 0) return;
        guild.Members.Clear();
        foreach (var (player, membership) in members.OrderBy(static member => member.Value.JoinTime))
            guild.Members[player] = new(membership.MemberType, membership.JoinTime);
        guild.Info.MemberCount = guild.Members.Count;
        var leader = game.Config.GuildSettings.GuildLeaderType;
        if (guild.Members.Values.All(member => member.MemberType != leader))
            guild.SetType(guild.Members.MinBy(member => GuildUtils.DisplayOf(game.Config, member.Value.MemberType)?.DisplayOrder).Key, leader, game);
    }

    /// <summary>The guild's record is authoritative.</summary>
    private static void RestoreGuild(Player player)
    {
        var game = player.Game;
        if (player.FindGuild() is not null) return;
        foreach (var id in game.Database.All("SELECT id FROM shared WHERE kind = ?1 AND instr(value, CAST(?2 AS BLOB)) > 0", static row => row.GetString(0),
                     nameof(Guild), player.Id))
        {
            if (game.FindShared<Guild>(id) is not { } guild || !guild.Members.TryGetValue(player.Id, out var member)) continue;
            player.Profile.GuildBasicInfo = guild.Info.ToBasicInfo(null, null, null, null, null, member.JoinTime, member.MemberType);
            Membership.Refresh(player);
            return;
        }
    }

    /// <summary>Friends have each other on their lists. Bots have no lists.</summary>
    private static void RestoreFriends(Player player)
    {
        var game = player.Game;
        if (game.IsBot(player.Id)) return;
        var friends = Find(nameof(Data.Friends), player.Id, game).Where(found => found.Profile.Friends?.ContainsKey(player.Id) == true)
            .Select(static found => found.Player).ToHashSet();
        foreach (var id in player.Friends.Keys.ToArray())
            if (!game.IsBot(id) && !friends.Contains(id)) player.Friends.Remove(id);
        foreach (var id in friends)
            if (!player.Friends.ContainsKey(id) && game.FindCard(id) is { } card) player.Friends[id] = card;
    }

    /// <summary>Reads a member of all profiles in which it contains an id, without loading the players.</summary>
    private static IEnumerable<(string Player, Data Profile)> Find(string member, string id, GameState game)
    {
        var field = Data.StaticShape.Fields.Single(field => field.Member == member).Id;
        return game.Database.All("SELECT player, value FROM members WHERE member = ?1 AND instr(value, CAST(?2 AS BLOB)) > 0",
                static row => (Player: row.GetString(0), Value: Stored.BytesOf(row[1])), field, id)
            .Select(found => (found.Player, Stored.Read(found.Value, found.Player, $"{field}", new Data())));
    }
}
