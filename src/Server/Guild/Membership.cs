using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Manages the members of guilds. The guild's record is authoritative; <see cref="Refresh"/> copies it into a member's profile
/// whenever that is loaded, so that members learn of changes with their next response.
/// </summary>
public static class Membership
{
    /// <summary>
    /// Members who were away for longer don't inherit a guild, unless all others were, too. They also get no prize for seasons without a score of theirs.
    /// </summary>
    internal static readonly TimeSpan LongestAbsence = TimeSpan.FromDays(14);

    /// <summary>The guild that the player is a member of, or null. Changes to it reach all members.</summary>
    public static Guild? FindGuild(this Player player) =>
        player.Profile.GuildBasicInfo is { } membership && player.Game.FindShared<Guild>(membership.GuildId) is { } guild
            && guild.Members.ContainsKey(player.Id) ? guild : null;

    public static Guild Create(Player leader, GuildInfo info)
    {
        var guild = leader.Game.AddShared(info.GuildId, new Guild { Info = info, Members = [], Chat = [], Applications = [], LootBoxDraws = [] });
        guild.Add(leader, leader.Game.Config.GuildSettings.GuildLeaderType);
        return guild;
    }

    /// <summary>Adds a member. All other applications and invitations of the player end. Bots leave their former guild.</summary>
    /// <exception cref="Refusal">The player is in a guild, or this one is full.</exception>
    public static void Add(this Guild guild, Player player, GuildMemberType type)
    {
        var (game, info) = (player.Game, guild.Info);
        if (guild.IsFull(game)) throw Refusal.ForPlayer(player, ServerTexts.GuildFull, ErrorReason.Guild_NoRoomAvailable);
        // Bots that leave a guild of players return to their own, which they leave too.
        while (game.IsBot(player.Id) && player.FindGuild() is { } former) former.Remove(player);
        if (player.FindGuild() is not null) throw Refusal.ForPlayer(player, ServerTexts.InOtherGuild);
        if (!game.IsBot(player.Id)) player.Notes.GuildsJoined[info.GuildId] = game.UnixSeconds;
        guild.Members[player.Id] = new(type, game.Time);
        info.MemberCount = guild.Members.Count;
        player.Profile.GuildBasicInfo = info.ToBasicInfo(null, null, null, null, null, game.Time, type);
        player.WithdrawApplications();
        player.Profile.InboxGuildInvites = [];
        player.AdvanceTutorial(new([Config_TutorialConstants.guild_1_wait, Config_TutorialConstants.guild_2_highlight], [Config_TutorialConstants.guild_end]));
        Refresh(player);
        LootBoxes.Update(player);
    }

    /// <summary>Adds a member with the lowest rank, and tells the others.</summary>
    /// <inheritdoc cref="Add"/>
    public static void Welcome(this Guild guild, Player player)
    {
        guild.Add(player, GuildUtils.SortedMemberTypes(player.Game.Config)[^1]);
        guild.Announce(player.Game, GuildNews.Joined, player.Name);
        if (player.Game.IsBot(player.Id)) return;
        player.LetBotsAct();
        guild.Comment(player.Game, BotLines.NewMember, player.Name);
    }

    public static bool IsFull(this Guild guild, GameState game) => guild.Members.Count >= game.Config.GuildSettings.MaxMemberCount;

    /// <summary>Removes the player from the guild, if there is one.</summary>
    public static void LeaveGuild(this Player player)
    {
        player.WithdrawApplications();
        player.FindGuild()?.Remove(player);
    }

    /// <summary>
    /// Removes a member, who may be offline. The next in rank becomes the leader, players who were there lately before others, and bots last. A guild
    /// without members is deleted, and so is one that a player has founded when only bots are left.
    /// </summary>
    public static void Remove(this Guild guild, Player player)
    {
        var (game, leader) = (player.Game, player.Game.Config.GuildSettings.GuildLeaderType);
        if (game.IsBot(player.Id)) guild.LetBotsScore(game);
        if (!guild.Members.Remove(player.Id, out var member)) return;
        guild.Info.MemberCount = guild.Members.Count;
        ClearGuild(player);
        if (game.IsBot(player.Id) && !guild.IsOfBots(game)) player.ReturnHome();
        if (guild.Members.Count == 0 || (!guild.IsOfBots(game) && guild.Members.Keys.All(game.IsBot))) guild.Close(game);
        else if (member.MemberType == leader)
        {
            var heir = guild.Members.OrderBy(other => game.IsBot(other.Key)).ThenBy(other => game.IsAbsent(other.Key))
                .ThenBy(other => GuildUtils.DisplayOf(game.Config, other.Value.MemberType)?.DisplayOrder).ThenBy(static other => other.Value.JoinTime).First();
            guild.SetType(heir.Key, leader, game);
            guild.Announce(game, GuildNews.NewRank(leader), game.FindCard(heir.Key)!.Display);
        }
    }

    /// <summary>Changes a member's rank, also on the card that friends see.</summary>
    public static void SetType(this Guild guild, string memberId, GuildMemberType type, GameState game)
    {
        guild.Members[memberId].MemberType = type;
        if (game.Find(memberId) is { } member) Refresh(member);
    }

    /// <summary>Whether the guild belongs to the content.</summary>
    public static bool IsOfBots(this Guild guild, GameState game) => game.Rules.Guilds.Exists(other => other.Info.GuildId == guild.Info.GuildId);

    /// <summary>Returns the members' cards, each with the membership in this guild.</summary>
    public static List<SocialBasicInfo> CardsOfMembers(this Guild guild, GameState game)
    {
        var cards = new List<SocialBasicInfo>();
        foreach (var (id, member) in guild.Members)
        {
            if (game.FindCard(id) is not { } card) continue;
            card.GuildBasicInfo = guild.Info.ToBasicInfo(null, null, null, null, null, member.JoinTime, member.MemberType);
            cards.Add(card);
        }
        return cards;
    }

    internal static void Refresh(Player player)
    {
        var profile = player.Profile;
        if (profile.GuildBasicInfo is null) return;
        if (player.FindGuild() is not { } guild)
        {
            ClearGuild(player);
            return;
        }
        var (game, info, member) = (player.Game, guild.Info, guild.Members[player.Id]);
        foreach (var (id, currency) in game.Config.Currencies)
            if (currency.IsGuild && !info.Currencies.ContainsKey(id)) info.Currencies[id] = Balances.New(currency, currency.MaxValue, game.Now);
        profile.GuildBasicInfo = info.ToBasicInfo(null, null, null, null, null, member.JoinTime, member.MemberType);
        (profile.GuildInfo, profile.GuildMembers, profile.GuildChatMessages) = (player.Show(guild), guild.CardsOfMembers(game), guild.ChatFor(player));
        profile.InboxGuildApplications = guild.IsOfficer(player) ? guild.ApplicationsToShow(player) : [];
    }

    /// <summary>Whether a real player of the guild was there lately.</summary>
    internal static bool HasPresentPlayers(this Guild guild, GameState game) => guild.Members.Keys.Any(id => !game.IsBot(id) && !game.IsAbsent(id));

    private static bool IsAbsent(this GameState game, string member) =>
        game.FindCard(member) is not { } card || card.LastActivity.ToDateTime() < game.Now - LongestAbsence;

    private static void Close(this Guild guild, GameState game)
    {
        foreach (var id in guild.Applications.Keys) game.Find(id)?.Notes.GuildApplications.Remove(guild.Info.GuildId);
        game.DeleteGuild(guild);
        foreach (var id in guild.Members.Keys)
        {
            if (game.Find(id) is not { } member) continue;
            ClearGuild(member);
            if (game.IsBot(id)) member.ReturnHome();
        }
    }

    private static void ClearGuild(Player player)
    {
        var profile = player.Profile;
        player.Battles.UnlockDefender();
        profile.GuildBasicInfo = null;
        profile.GuildInfo = null;
        profile.GuildMembers = [];
        profile.GuildChatMessages = [];
        profile.InboxGuildApplications = [];
        profile.GuildWars?.Clear();
        player.LeaveGuildBosses();
        LootBoxes.Update(player);
    }
}
