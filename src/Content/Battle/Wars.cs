using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>The battles and prizes of guild wars. Their places on the map are described in <see cref="Content.Places"/>.</summary>
public sealed class Wars : LeaderboardChapter
{
    private const int AttacksADay = 3, Defenders = 5, MostTrophiesKept = 100;
    private const string Standings = "lamp_bearers", LastStandings = "last_lamp_bearers", Finale = "finale", Overture = "overture";

    public override void Revise()
    {
        var war = Data.GuildWarActivities[Content.Places.BattleOfLamps];
        (war.AttacksPerMatch, war.GuardianHeroesMax, war.MaxInitialGuildLeaderboardScore) = (AttacksADay, Defenders, MostTrophiesKept);
        (war.EnvironmentAssetIds, war.MusicAssetId) = (["grand_theatre", "thorn_garden", "attic_of_stars"], Music.Boss);
        war.AffinityPercentageInitial = war.AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1];
        (war.GuildLeaderboardId, war.InfoSceneLocation) = (Standings, "Popup/battle_of_lamps");

        // The last season stays open while the next one runs, with the same rules and a leaderboard of its own.
        var last = Data.GuildWarActivities[Content.Places.LastBattleOfLamps] = Copy(war);
        (last.GuildWarActivityId, last.PreviousGuildWarActivityId, last.GuildLeaderboardId) = (Content.Places.LastBattleOfLamps, "", LastStandings);
        Rules.GuildWar = new([Currency(Currencies.Gold, 200), Currency(Currencies.Honor, 10)], [Currency(Currencies.Gold, 150)]);
        // The lights of both leagues are known from the league of the players.
        foreach (var (league, look) in new[] { (Finale, "silver"), (Overture, "bronze") })
            foreach (var picture in new[] { "pictures/ui/league_", "pictures/packs/league_", "pictures/packs/stalls_" })
                Data.Assets[picture + league] = Members.Complete(new Asset { AssetId = picture + league, AssetPath = picture + look });
        WriteStandings(Standings, new(ScoreSource.GuildWars, seats: 10, usualScores: [], ["war-first", "war-other"]));
        WriteStandings(LastStandings, new(ScoreSource.GuildWars, seats: 10, usualScores: [], letterIds: []) { LastSeasonOf = Standings });
    }

    private void WriteStandings(string id, LeaderboardRules rules)
    {
        var board = GuildLeaderboard(id, "Battle of Lamps", Currencies.Trophies, Festivals.Masquerade,
            join: "Five members are enough, and your guild is drawn for the {0}.", preview: "The {0} begins soon. Polish your lamps.",
            recap: "The {0} is over. The carts are packed.", rules);
        board.TopN = 0;
        board.TopLeagueText = Text("Your guild plays in the {0}. The last two go back to the {3}.");
        board.BottomLeagueText = board.MiddleLeagueText = Text("Your guild plays in the {0}. The first two rise to the {2}.");
        board.NoLeagueText = Text("Your guild has no place yet. Its first match gives it one.");
        var groups = FourGroups("Lighthouse", "Chandeliers", 3, "Lanterns", 7, "Matches");
        League(board, Finale, "Finale", 200, moving: 2, groups, static group => Prizes(group, 2), static group => LeaderPrizes(group, 2));
        League(board, Overture, "Overture", 200, moving: 2, groups, static group => Prizes(group, 1), static group => LeaderPrizes(group, 1));
        Decorate(board.Leagues![Finale], ("gold", "masks"), ("silver", "masks"), ("copper", "drums"), ("violet", "drums"));
        Decorate(board.Leagues[Overture], ("silver", "masks"), ("copper", "masks"), ("violet", "drums"), ("violet", "drums"));
    }

    /// <param name="looks">The frame and the banner of each group, from the top.</param>
    private void Decorate(GuildLeaderboardLeague league, params (string Frame, string Banner)[] looks)
    {
        foreach (var (ribbon, look) in league.Ribbons!.Values.Zip(looks))
            (ribbon.RewardFrameAssetId, ribbon.GuildWarBannerAssetId) =
                (AssetOf($"pictures/ui/guild_frame_{look.Frame}"), AssetOf($"pictures/ui/war_banner_{look.Banner}"));
    }

    private static (LootItemType, string, int)[] Prizes(int group, int factor) => group switch
    {
        0 => [Money(Currencies.Gems, 40 * factor), Money(Currencies.Gold, 8000 * factor), Money(Currencies.Honor, 250 * factor)],
        1 => [Money(Currencies.Gems, 25 * factor), Money(Currencies.Gold, 5000 * factor), Money(Currencies.Honor, 150 * factor)],
        2 => [Money(Currencies.Gems, 15 * factor), Money(Currencies.Gold, 3000 * factor), Money(Currencies.Honor, 100 * factor)],
        _ => [Money(Currencies.Gold, 2000 * factor), Money(Currencies.Honor, 50 * factor)],
    };

    private static (LootItemType, string, int)[] LeaderPrizes(int group, int factor) => group < 2 ? [Money(Currencies.RaidTickets, (5 - 3 * group) * factor)] : [];
}
