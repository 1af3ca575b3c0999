using System.Security.Cryptography;
using QV.Config;

namespace QV.Server;

/// <summary>
/// Creates the bots and their guilds, and updates them with each release. What players have to do with them stays:
/// friendships, and members of their guilds.
/// </summary>
internal static class BotAccounts
{
    public static void Update(GameState game)
    {
        var state = game.Shared<BotState>("");
        var digest = Convert.ToHexStringLower(SHA256.HashData(Stored.Write(game.Rules)));
        if (state.Digest == digest) return;
        state.Digest = digest;
        // Bots that the release no longer has would lead their guilds for ever. Their friends keep them.
        foreach (var id in game.Database.All("SELECT id FROM players WHERE bot = 1", static row => row.GetString(0)))
            if (!game.IsBot(id)) game.Find(id)?.LeaveGuild();
        foreach (var bot in game.Rules.Bots) Update(bot, game);
        // Otherwise a guild with a new id would stay empty. When the first one leaves, the former guild closes.
        foreach (var bot in game.Bots)
            if (bot.FindGuild() is { } former && !former.IsOfBots(game) && !former.HasPlayers(game)) bot.LeaveGuild();
        foreach (var guild in game.Rules.Guilds) Update(guild, game);
    }

    private static void Update(Profile.Player bot, GameState game)
    {
        var (id, name) = (bot.BasicInfo!.GamerId, bot.BasicInfo.Display);
        if (game.Find(id) is not { } player)
        {
            // A player may have taken the name already.
            for (var number = 2; !game.IsNameFree(name); number++) name = $"{bot.BasicInfo.Display} {number}";
            player = game.Create(id, name);
        }
        else name = player.Name;
        player.Fill(bot);
        // The rules leave out what the release gives to every player.
        player.Notes.ContentDigest = 0;
        player.Name = name;
        // Each hero is somewhere between two levels.
        foreach (var hero in player.Heroes.Values) hero.Xp = hero.XpToNextLevel * (hero.Level * 53 % 100) / 100;
    }

    private static void Update(BotGuild home, GameState game)
    {
        var info = home.Info.CopySelf();
        var isTaken = game.IsGuildNameTaken(info.Display, info.GuildId) || game.IsGuildTagTaken(info.DisplayTag, info.GuildId);
        if (game.FindShared<Guild>(info.GuildId) is not { } guild)
        {
            if (isTaken) return;
            guild = game.AddShared(info.GuildId, new Guild { Info = info, Members = [], Chat = [], Applications = [], LootBoxDraws = [] });
        }
        // The release may give it a name that a player has already chosen.
        if (isTaken) (info.Display, info.DisplayTag) = (guild.Info.Display, guild.Info.DisplayTag);
        // What it owns and has won stays.
        (info.Currencies, info.GuildLeaderboards) = (guild.Info.Currencies, guild.Info.GuildLeaderboards);
        (info.ProvisionalGuildLeaderboardPlacements, info.FrameAssetId) = (guild.Info.ProvisionalGuildLeaderboardPlacements, guild.Info.FrameAssetId);
        guild.Info = info;
        foreach (var (id, type) in home.Members) guild.BringHome(game.Find(id)!, type);
        info.MemberCount = guild.Members.Count;
        // All of its bots are with players. Nobody could fight against it, or be invited by it.
        if (guild.Members.Count == 0) game.DeleteGuild(guild);
        else KeepOneLeader(guild, home, game);
    }

    /// <summary>
    /// Demotes all leaders but one, since earlier versions let a bot that came back lead beside its heir. A player keeps the lead before a bot, and the
    /// heir before the bot that came back. If the leader is in another guild, the next in rank leads.
    /// </summary>
    private static void KeepOneLeader(Guild guild, BotGuild home, GameState game)
    {
        var settings = game.Config.GuildSettings;
        var leaders = (from member in guild.Members
                       where member.Value.MemberType == settings.GuildLeaderType
                       orderby game.IsBot(member.Key), home.Members.GetValueOrDefault(member.Key) == settings.GuildLeaderType
                       select member.Key).ToList();
        foreach (var id in leaders.Skip(1)) guild.SetType(id, settings.GuildCoLeaderType, game);
        if (leaders.Count == 0)
            guild.SetType(guild.Members.MinBy(member => GuildUtils.DisplayOf(game.Config, member.Value.MemberType)?.DisplayOrder).Key,
                settings.GuildLeaderType, game);
    }

    /// <summary>Lets a bot that has left the guild of a player return to the one from which it came.</summary>
    public static void ReturnHome(this Player bot)
    {
        var game = bot.Game;
        if (game.Rules.Guilds.Find(guild => guild.Members.ContainsKey(bot.Id)) is not { } home || game.FindShared<Guild>(home.Info.GuildId) is not { } guild)
            return;
        guild.BringHome(bot, home.Members[bot.Id]);
        guild.Info.MemberCount = guild.Members.Count;
    }

    /// <summary>Puts a bot that is in no guild into its own one.</summary>
    private static void BringHome(this Guild guild, Player bot, GuildMemberType type)
    {
        if (bot.FindGuild() is not null || guild.IsFull(bot.Game)) return;
        var settings = bot.Game.Config.GuildSettings;
        // Somebody may have become the leader meanwhile.
        if (type == settings.GuildLeaderType && guild.Members.Values.Any(member => member.MemberType == type)) type = settings.GuildCoLeaderType;
        var joined = DateTimeUTC.FromDateTime(guild.Info.CreateTime.ToDateTime().AddDays(11 * guild.Members.Count));
        guild.Members[bot.Id] = new(type, joined);
        bot.Profile.GuildBasicInfo = guild.Info.ToBasicInfo(null, null, null, null, null, joined, type);
    }
}
