using System.Globalization;
using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>The made-up guilds on leaderboards: those of the bots, and touring troupes, which are not stored.</summary>
internal sealed class Troupes(GameState game)
{
    private const string Prefix = "troupe_";
    private const int Members = 11;

    private static readonly DateTime Founded = new(2024, 5, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <inheritdoc cref="WalkOns.Find"/>
    public IEnumerable<string> Find(int tier, int tiers, long season)
    {
        var guilds = game.Rules.Guilds.Select(static guild => guild.Info.GuildId).Where(id => game.FindShared<Guild>(id)?.Members.Keys.All(game.IsBot) == true)
            .Concat(game.Rules.TouringTroupes.Select(static (_, index) => $"{Prefix}{index}")).OrderBy(static id => StableHash.Fraction(id)).ToList();
        return guilds.Skip(guilds.Count * tier / tiers).Take(guilds.Count * (tier + 1) / tiers - guilds.Count * tier / tiers)
            .OrderBy(id => StableHash.Fraction(id, season + 1));
    }

    /// <summary>Returns what strangers may see of a guild or troupe. Null if it is gone.</summary>
    public GuildInfo? FindInfo(string id, Player reader)
    {
        if (game.FindShared<Guild>(id) is { } guild)
        {
            var shown = reader.Show(guild).CopySelf();
            (shown.Currencies, shown.GuildLeaderboards) = ([], []);
            return shown;
        }
        if (FindTroupe(id) is not { } troupe) return null;
        return new(id, DateTimeUTC.FromDateTime(Founded), troupe.Display, troupe.Tag, "", GuildJoinType.InviteOnly, Members, troupe.LocationId, troupe.EmblemId,
            game.Config.GuildSettings.DefaultFrameAssetId, [], []);
    }

    /// <summary>Returns what standings show of a guild, also of one that has closed during the season.</summary>
    public GuildInfo Show(string id, Player reader) => FindInfo(id, reader)
        ?? new(id, DateTimeUTC.Epoc, reader.Translate(ServerTexts.ClosedGuild), "–", "", GuildJoinType.InviteOnly, 0, "", game.Config.GuildSettings.NoEmblemId,
            game.Config.GuildSettings.DefaultFrameAssetId, [], []);

    /// <summary>Returns the members of a touring troupe, who are walk-ons. Null for other guilds.</summary>
    public List<SocialBasicInfo>? FindMembers(string id)
    {
        if (FindTroupe(id) is not { } troupe) return null;
        var types = GuildUtils.SortedMemberTypes(game.Config);
        List<SocialBasicInfo> members = [.. game.WalkOns.Find(0, 1, season: game.Rules.TouringTroupes.IndexOf(troupe)).Where(walkOn => !game.IsBot(walkOn))
            .Take(Members).Select(game.WalkOns.FindCard).OfType<SocialBasicInfo>()];
        foreach (var (index, member) in members.Index())
            member.GuildBasicInfo = new(id, DateTimeUTC.FromDateTime(Founded), troupe.Display, troupe.Tag, index == 0
                ? game.Config.GuildSettings.GuildLeaderType : types[^1], troupe.EmblemId,
                game.Config.GuildSettings.DefaultFrameAssetId);
        return members;
    }

    private TouringTroupe? FindTroupe(string id) =>
        id.StartsWith(Prefix, StringComparison.Ordinal) && int.TryParse(id.AsSpan(Prefix.Length), NumberStyles.None, CultureInfo.InvariantCulture,
            out var index)
            ? game.Rules.TouringTroupes.ElementAtOrDefault(index) : null;
}
