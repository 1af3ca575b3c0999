using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>A guild for developers who look at a single screen. It exists only on this device.</summary>
internal static class SampleGuild
{
    private static readonly (string Name, string Hero, GuildMemberType Type, string[] Says)[] Cast =
    [
        ("Old Bramble", "r1_earth_nomad", GuildMemberType.CoLeader, ["That dragon eats fire heroes for breakfast. Bring water!"]),
        ("Pennyworth the Third", "r1_light_guardian", GuildMemberType.Member1, ["Has anyone seen my shield? It is the very large one."]),
        ("Wren Tallow", "r1_water_mage", GuildMemberType.Member3, ["You are standing behind it.", "Again."]),
    ];

    public static GuildInfo Create()
    {
        var data = ConfigManager.Data;
        return new("sample", DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC()), "Lantern Menders", "LAMP",
            "We mend what the scissors cut. Kind words, late nights, no puns before noon.", GuildJoinType.Request, Cast.Length + 1,
            data.Locations.Keys.Last(), data.GuildEmblems.Keys.First(), data.GuildSettings.DefaultFrameAssetId, [], [])
        {
            Announcement = "Dragon tonight at eight! Fire heroes stay in the wings, otters and herons to the front. "
                + "Whoever finds a pair of scissors on stage does not touch it, and calls the fire brigade.",
        };
    }

    /// <summary>Makes the player the leader of the guild, unless they are in one.</summary>
    public static void Join()
    {
        var (data, player) = (ConfigManager.Data, ProfileManager.Player);
        if (player.InGuild) return;
        var (settings, now) = (data.GuildSettings, ServerTimeManager.Instance.GetUTC());
        var guild = Create();
        guild.Setup(data);
        var mates = Cast.Select((mate, index) => Card(mate.Name, mate.Hero, mate.Type, minutes: 13 * index)).ToList();
        (player.GuildInfo, player.GuildBasicInfo) = (guild, guild.ToBasicInfo(null, null, null, null, null, null, settings.GuildLeaderType));
        var own = player.GetSocialBasicInfo()!.Clone();
        own.GuildBasicInfo = player.GuildBasicInfo;
        player.GuildMembers = [own, .. mates];
        player.InboxGuildApplications =
            [new(Card("Edgar Inkblot", "r4_dark_herald", null, 3), At(20), "I bring my own feather."),
            new(Card("Mirabelle Featherstonehaugh", "r4_earth_elder", null, 8), At(40), "I can juggle lanterns.")];

        var (system, herald) = (Card("", "", null, 0), Card("Corvin Quill", "r4_dark_herald", null, 0));
        system.GamerId = herald.GamerId = GuildChatMessageView.SystemSender;
        List<GuildChatMessage> chat =
            [new(At(70), system, "Wren Tallow joined the guild", "1"),
            new(At(40), herald, "Bad news, and I wrote it myself: a Paper Dragon has landed on our stage.", "2"),
            new(At(20), own, "My otter is packed and ready.", "3")];
        foreach (var (index, mate) in Cast.Index())
            foreach (var line in mate.Says) chat.Add(new(At(12 - chat.Count), mates[index], line, $"{chat.Count + 1}"));
        player.UpdateGuildChatMessages(new() { GuildChatMessages = chat });

        DateTimeUTC At(int minutesAgo) => DateTimeUTC.FromDateTime(now.AddMinutes(-minutesAgo));

        SocialBasicInfo Card(string name, string hero, GuildMemberType? type, int minutes) => new($"sample/{name}", name, At(minutes), 0, 24, 0, 20, hero, 0)
        {
            GuildBasicInfo = type is { } rank ? guild.ToBasicInfo(null, null, null, null, null, At(minutes), rank) : null,
        };
    }
}
