using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>The guilds of the bots. Players can join them, and fight them in guild wars.</summary>
public sealed class HouseGuilds : Chapter
{
    private static readonly DateTime FirstDay = new(2024, 5, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Runs after the chapters that add bots.</summary>
    public override void Revise()
    {
        Guild("The Night Shift", "NIGHT", "moon", Locations.FlyLoft, GuildJoinType.InviteOnly, size: 12, ["bot_nocturne", "bot_percival", "bot_tulip"],
            "We begin when the others go home. Quiet shoes, loud victories.",
            "Whoever switched the moon off last night: please switch it on again. The owls have complained in writing.");
        Guild("Ghost Lights", "GHOST", "flame", Locations.Trapdoor, GuildJoinType.Request, size: 11, ["bot_edgar", "bot_isolde", "bot_pennyworth"],
            "One lamp always stays on. We are the ones who sit beside it and tell stories.",
            "Story night is on Thursday. True ones only. The best liar brings the cake.");
        Guild("Sawdust & Stars", "STARS", "star", Locations.OrchestraPit, GuildJoinType.AutoJoin, size: 10, ["bot_dot", "bot_bun", "bot_mirabelle"],
            "Half circus, half workshop. Bring a hammer or a somersault.",
            "The cannon works again! Please don't stand in front of it. Or behind it. Or in it.");
        Guild("The Third Row", "ROW3", "mask", Locations.CheapSeats, GuildJoinType.Request, size: 9, ["bot_balthazar", "bot_wilhelmina"],
            "The best view for the money. We laugh in the right places, mostly.",
            "Somebody has sat on the hat again. It has been a hat for forty years. Please look first.");
        Guild("Lantern Menders", "LAMP", "lantern", Locations.LampRoom, GuildJoinType.Request, size: 8, ["bot_tobias", "bot_bramble"],
            "We mend what the scissors cut. Kind words, late nights, no puns before noon.",
            "The ninth lantern needs oil. The first eight need an explanation. Tea is in the teapot, as usual.");
        Guild("The Loose Buttons", "BTNS", "thimble", Locations.Wardrobe, GuildJoinType.AutoJoin, size: 7, ["bot_clementine", "bot_ottilie"],
            "Nobody here is quite sewn on. Beginners are welcome, and so is soup.", "Aunt Ottilie has made soup. There is no battle that can't wait for soup.");
    }

    /// <summary>Adds a guild with one leader and co-leaders, and fills it with bots of all levels that are in none yet.</summary>
    private void Guild(string name, string tag, string emblem, string location, GuildJoinType joinType, int size, string[] officers, string description,
        string announcement)
    {
        var id = $"house_{tag.ToLowerInvariant()}";
        foreach (var text in new[] { description, announcement }) Told(text);
        var info = new GuildInfo(id, DateTimeUTC.FromDateTime(FirstDay.AddDays(17 * Rules.Guilds.Count)), name, tag, description, joinType, size, location,
            emblem, Data.GuildSettings.DefaultFrameAssetId, [], [])
        { Announcement = announcement };
        var members = new OrderedMap<string, GuildMemberType>();
        foreach (var (index, officer) in officers.Index()) members[officer] = index == 0 ? GuildMemberType.Leader : GuildMemberType.CoLeader;
        var free = FreeBots();
        for (var place = 0; members.Count < size; place++)
            members[free[place * free.Count / (size - officers.Length)]] = (GuildMemberType)((int)GuildMemberType.Member1 + place % 3);
        Rules.Guilds.Add(new(info, members));
        // One member of each guild hasn't been seen for a long time.
        Rules.AbsentBots.Add(members.Keys.Last());
    }

    /// <summary>Returns the bots without a character of their own that are in no guild yet, by level.</summary>
    private List<string> FreeBots()
    {
        var taken = Rules.Guilds.SelectMany(static guild => guild.Members.Keys).ToHashSet();
        var levels = Rules.Bots.ToDictionary(static bot => bot.BasicInfo!.GamerId, static bot => bot.Heroes![bot.LeaderHeroId!].Level);
        return [.. Extras.Ids.Where(id => !taken.Contains(id)).OrderBy(id => levels[id])];
    }
}
