using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>Adds leaderboards with their leagues and ribbons, and the rules by which the server fills them.</summary>
public abstract class LeaderboardChapter : Chapter
{
    private const string Ribbons = "templates/leaderboards/ribbons", LeagueBanner = "templates/leaderboards/league", OwnColor = "#ffe27a";

    /// <summary>Consecutive places with the same rewards.</summary>
    /// <param name="To">The last place; 0 for all that follow.</param>
    /// <param name="Banner">An object of the ribbon template.</param>
    /// <param name="Trophy">A picture in icons.</param>
    /// <param name="Color">The colour of the places, like that of the trophy.</param>
    protected sealed record Places(string Name, int From, int To, string Banner, string Trophy, string Color);

    /// <summary>The four groups of a division, in the colours of the house.</summary>
    protected static Places[] FourGroups(string first, string second, int secondEnds, string third, int thirdEnds, string fourth) =>
    [
        new(first, 1, 1, "first", "trophy", "#ffe27a"), new(second, 2, secondEnds, "coral", "trophy_silver", "#e8f4ff"),
        new(third, secondEnds + 1, thirdEnds, "teal", "trophy_bronze", "#ffc8a0"),
        new(fourth, thirdEnds + 1, 0, "violet", "trophy_wood", "#bfe8dc"),
    ];

    /// <param name="festival">Empty for a leaderboard that never ends.</param>
    protected Leaderboard Leaderboard(string id, string name, string points, string festival, string join, string preview, string recap, LeaderboardRules rules)
    {
        Rules.Leaderboards[id] = rules;
        return Data.Leaderboards[id] = Members.Complete(new Leaderboard
        {
            LeaderboardId = id, Display = Text(name), PointCurrencyId = points, EventIds = festival == "" ? [] : [festival],
            EventPhases = EventPhases.PreviewMainRecap,
            LeagueTopRewardBannerAssetId = AssetOf(LeagueBanner), JoinText = Text(join), PreviewText = Text(preview), RecapText = Text(recap), Leagues = [],
            TopN = 3,
        });
    }

    /// <param name="usualScore">What a rival in the middle has at the end.</param>
    /// <param name="rewards">The rewards of a group, by its place from the top.</param>
    protected void League(Leaderboard board, string id, string name, long usualScore, int moving, Places[] groups,
        Func<int, (LootItemType Type, string Id, int Amount)[]> rewards)
    {
        var league = new LeaderboardLeague(board.LeaderboardId, id, Text(name), board.Leagues!.Count, minPlayersPerDivision: 2 * moving) { Ribbons = [] };
        if (board.Leagues.Count > 0) league.PromoteCountPositions = moving;
        else board.TopLeagueId = id;
        // The last league demotes nobody; the server ignores what can't happen, but the marks on the rows would be wrong.
        foreach (var upper in board.Leagues.Values) upper.DemoteCountPositions = moving;
        board.Leagues[id] = league;
        Rules.Leaderboards[board.LeaderboardId].UsualScores[id] = usualScore;
        foreach (var (place, group) in groups.Index())
        {
            var ribbon = $"{id}_{place + 1}";
            league.Ribbons[ribbon] = new(board.LeaderboardId, id, ribbon, Text(group.Name), group.From, group.To, AssetOf($"pictures/icons/{group.Trophy}"),
                AssetOf(Ribbons), group.Banner, group.Color, OwnColor)
            {
                Rewards = [.. rewards(place).Select(reward => new LeaderboardReward(board.LeaderboardId, id, ribbon, reward.Type, reward.Id, reward.Amount))],
            };
        }
    }

    /// <inheritdoc cref="League(Leaderboard, string, string, long, int, Places[], Func{int, ValueTuple{LootItemType, string, int}[]})"/>
    protected void League(GuildLeaderboard board, string id, string name, long usualScore, int moving, Places[] groups,
        Func<int, (LootItemType Type, string Id, int Amount)[]> rewards, Func<int, (LootItemType Type, string Id, int Amount)[]> leaderRewards)
    {
        var league = new GuildLeaderboardLeague(board.LeaderboardId, id, Text(name), board.Leagues!.Count, minGuildsPerDivision: 2 * moving) { Ribbons = [] };
        if (board.Leagues.Count > 0) league.PromoteCountPositions = moving;
        else board.TopLeagueId = id;
        foreach (var upper in board.Leagues.Values) upper.DemoteCountPositions = moving;
        board.Leagues[id] = league;
        Rules.Leaderboards[board.LeaderboardId].UsualScores[id] = usualScore;
        foreach (var (place, group) in groups.Index())
        {
            var ribbon = $"{id}_{place + 1}";
            league.Ribbons[ribbon] = new(board.LeaderboardId, ribbon, Text(group.Name), group.From, group.To, AssetOf($"pictures/icons/{group.Trophy}"),
                AssetOf(Ribbons), group.Banner, group.Color, OwnColor,
                Data.GuildSettings.DefaultFrameAssetId, "")
            {
                LeaderboardLeagueId = id,
                MemberRewards = [.. rewards(place).Select(reward => Reward(reward, GuildLeaderboardRewardRecipient.Everyone))],
                LeaderRewards = [.. leaderRewards(place).Select(reward => Reward(reward, GuildLeaderboardRewardRecipient.Leader))],
            };

            GuildLeaderboardReward Reward((LootItemType Type, string Id, int Amount) reward, GuildLeaderboardRewardRecipient recipient) =>
                new(board.LeaderboardId, ribbon, recipient, reward.Type, reward.Id, reward.Amount) { LeaderboardLeagueId = id };
        }
    }

    protected GuildLeaderboard GuildLeaderboard(string id, string name, string points, string festival, string join, string preview, string recap,
        LeaderboardRules rules)
    {
        Rules.Leaderboards[id] = rules;
        return Data.GuildLeaderboards[id] = Members.Complete(new GuildLeaderboard
        {
            LeaderboardId = id, Display = Text(name), PointCurrencyId = points, EventIds = [festival], EventPhases = EventPhases.PreviewMainRecap,
            LeagueTopRewardBannerAssetId = AssetOf(LeagueBanner), JoinText = Text(join), PreviewText = Text(preview), RecapText = Text(recap), Leagues = [],
            TopN = 3,
        });
    }

    protected static (LootItemType Type, string Id, int Amount) Money(string currency, int amount) => (LootItemType.Currency, currency, amount);
}
