using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>The rules of guilds: who may found and join them, lengths of texts, emblems, and letters for members who have to go.</summary>
public sealed class GuildRules : Chapter
{
    private const int FoundingPrice = 1000;

    private static readonly string[] Emblems =
    [
        "lantern", "moth", "scissors", "moon", "owl", "ship", "fox", "crown", "teapot", "dragon", "hare", "flame",
        "key", "mask", "feather", "snail", "rose", "anchor", "sun", "acorn", "bell", "mushroom", "star", "thimble",
    ];

    public override void Write()
    {
        var settings = Data.GuildSettings;
        (settings.UnlockRank, settings.CreateRank, settings.MaxMemberCount) = (2, 4, 12);
        (settings.GuildCreateCurrencyId, settings.GuildCreateCurrencyCost) = (Currencies.Gold, FoundingPrice);
        (settings.UniqueGuildJoinLimit, settings.UniqueGuildJoinLimitCooldownHours) = (5, 24);
        (settings.MinDisplayLength, settings.MaxDisplayLength) = (3, 20);
        (settings.MinDisplayTagLength, settings.MaxDisplayTagLength) = (2, 5);
        (settings.MinDescriptionLength, settings.MaxDescriptionLength) = (0, 150);
        (settings.MinAnnouncementLength, settings.MaxAnnouncementLength) = (0, 300);
        (settings.MaxChatMessageLength, settings.MaxChatDisplayHistory, settings.OnlineStatusActivityMinutes) = (200, 100, 15);
        (settings.DefaultFrameAssetId, settings.NoGuildDefaultFrameAssetId) = (AssetOf("pictures/ui/guild_frame_violet"),
            AssetOf("pictures/ui/guild_frame_plain"));
        settings.JoinInvitationDefault = Text("{0}, there is a hook with your name on it in the wardrobe of {1} [{2}]. Will you join us?");
        settings.JoinApplicationDefault = Text("I am on time, I know my lines, and I bring biscuits.");
        settings.CannotSendGuildInvitesText = Text("Only the director and the stage managers can invite people. Tell one of them whom you have in mind!");

        foreach (var emblem in Emblems) Emblem(emblem);
        Emblem(settings.NoEmblemId = "blank", hideInUi: true);
        JoinType(GuildJoinType.AutoJoin, "Open to all");
        JoinType(GuildJoinType.Request, "By request");
        JoinType(GuildJoinType.InviteOnly, "By invitation");

        News(GuildNews.Founded, "{0} opened the house");
        News(GuildNews.Joined, "{0} joined the guild", "{0} has a hook in our wardrobe now", "Make room for {0}!");
        News(GuildNews.Left, "{0} left the guild", "{0} has taken the last tram home");
        News(GuildNews.Refused, "{0} has found the door closed");
        News(GuildNews.Removed, "{0} was shown the stage door");
        News(GuildNews.NewRank(GuildMemberType.Leader), "{0} is the new director");
        News(GuildNews.NewRank(GuildMemberType.CoLeader), "{0} has got the keys of the house");
        News(GuildNews.NewRank(GuildMemberType.Member1), "{0} plays a leading role now");
        News(GuildNews.NewRank(GuildMemberType.Member2), "{0} plays a supporting role now");
        News(GuildNews.NewRank(GuildMemberType.Member3), "{0} carries a spear at the back now");
        News(GuildNews.WarBegins, "{0} against {1}: the battle has begun");
        News(GuildNews.WarHalfTime, "Half time: {0} {2}, {1} {3}");
        News(GuildNews.WarLastHour, "One hour left: {0} {2}, {1} {3}");
        News(GuildNews.WarEnds, "The battle is over: {0} {2}, {1} {3}");

        settings.KickMessageMaxLength = 150;
        settings.KickPresetMessages =
        [
            Letter("absent", "Your costume misses you", "Long absent",
                "Your costume has hung on its hook for weeks, and the moths ask questions. {GuildName} needs the place. Knock if you come back!"),
            Letter("full", "We need the chair", "A full house",
                "The house is full, and the fire brigade has counted twice. It was not your acting. {GuildName} thanks you for every evening."),
            Letter("manners", "Behind the scenes", "Bad manners",
                "On our stage we fight with wooden swords, not with words. {GuildName} goes on without you. Find a house that suits you!"),
        ];
        settings.KickPresetMessageDefaultId = settings.KickPresetMessages[0];
    }

    /// <summary>Adds what the system writes into the chat. Short lines, since each takes one row.</summary>
    private void News(string id, params string[] texts) => Rules.GuildNews[id] = [.. texts.Select(Told)];

    private void Emblem(string id, bool hideInUi = false) =>
        Data.GuildEmblems[id] = new(id, AssetOf($"pictures/icons/guild/{id}"), Data.GuildEmblems.Count, hideInUi);

    private void JoinType(GuildJoinType type, string name) => Data.GuildJoinTypeDisplays[type] = new(type, Data.GuildJoinTypeDisplays.Count, Text(name));

    /// <summary>Adds a letter for members who are removed, and returns its id.</summary>
    /// <param name="reason">Shown to the member who chooses a letter.</param>
    private string Letter(string reasonId, string title, string reason, string body)
    {
        var id = $"guild_kick_{reasonId}";
        (Data.PresetMessages ??= [])[id] = new(id, Text(title), Text(body), Text(reason));
        return id;
    }
}
