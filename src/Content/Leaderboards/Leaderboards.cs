using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>The leaderboards, their prizes, and the letters after each season.</summary>
public sealed class Leaderboards : LeaderboardChapter
{
    public const string Masquerade = "masquerade_league", KitchenRush = "kitchen_rush", MothBall = "moth_ball", HallOfMasks = "hall_of_masks",
    Troupes = "masquerade_troupes",
        Tin = "tin", Copper = "copper", Bronze = "bronze", Silver = "silver", Gold = "gold", Opal = "opal";

    private const int Moving = 5;

    /// <summary>From the top league down, with what a rival in the middle has after a week.</summary>
    private static readonly (string Id, string Name, long UsualScore)[] Leagues =
    [
        (Opal, "Opal", 26_000), (Gold, "Gold", 16_000), (Silver, "Silver", 9_000), (Bronze, "Bronze", 4_500), (Copper, "Copper", 1_800), (Tin, "Tin", 600),
    ];

    /// <summary>Runs after the chapters that add heroes and costumes.</summary>
    public override void Revise()
    {
        AssetOf("templates/leaderboards/section");
        AssetOf("templates/leaderboards/guildSection");
        foreach (var (id, _, _) in Leagues)
        {
            AssetOf($"pictures/ui/league_{id}");
            AssetOf($"pictures/packs/league_{id}");
            AssetOf($"pictures/packs/stalls_{id}");
        }
        WriteMasquerade();
        WriteKitchenRush();
        WriteMothBall();
        WriteTroupes();
        Data.ProfileLeaderboards["masquerade"] = new("masquerade", Masquerade, Troupes, Text("Masquerade League"), 0, [], EventPhases.PreviewMainRecap);
        Data.ProfileLeaderboards["masks"] = new("masks", HallOfMasks, "", Text("Hall of Masks"), 1, [], EventPhases.PreviewMainRecap);
    }

    private void WriteMasquerade()
    {
        var board = Leaderboard(Masquerade, "Masquerade League", Currencies.Bows, Festivals.Masquerade,
            join: "Win a mission to take your seat in the {0}. The harder it is, the more bows it earns you.",
            preview: "The {0} begins soon. The masks are still being ironed.", recap: "The {0} is over. The masks are back in their boxes.",
            new(ScoreSource.Battles, seats: 30, usualScores: [], ["season-first", "season-good", "season-fair", "season-last"]));
        board.TopLeagueText = Text("You play in the {0} league. There is nothing above it but the chandelier. The last five go back to {3}.");
        board.MiddleLeagueText = Text("You play in the {0} league. The first five rise to {2}, the last five go back to {3}.");
        board.BottomLeagueText = Text("You play in the {0} league, where everybody begins. The first five rise to {2}.");
        board.NoLeagueText = Text("Win a mission to take your seat. The first five of each league rise every week.");
        var groups = FourGroups("Champion", "Limelight", 5, "Chorus", 20, "Understudies");
        foreach (var (index, (id, name, usualScore)) in Leagues.Index())
            League(board, id, name, usualScore, Moving, groups, group => Prizes(id, Leagues.Length - index, group));
    }

    /// <param name="height">The place of the league, from 1 for the lowest.</param>
    private static (LootItemType, string, int)[] Prizes(string league, int height, int group) => group switch
    {
        0 when league == Opal => [(LootItemType.Crate, Treasures.QueensTrunk, 3), Money(Currencies.Gems, 250), Money(Currencies.Gold, 60_000)],
        0 when league == Gold =>
            [.. Enumerable.Repeat((LootItemType.Hero, "r4_light_duellist", 1), 3), Money(Currencies.Gems, 180), Money(Currencies.Gold, 40_000)],
        0 => [(LootItemType.Crate, height > 2 ? Treasures.QueensTrunk : Treasures.OldCrate, 1), Money(Currencies.Gems, 30 * height),
            Money(Currencies.Gold, 5_000 * height)],
        1 => [Money(Currencies.Gems, 15 * height), Money(Currencies.Gold, 3_000 * height), Money(Currencies.Masks, 10 * height)],
        2 => [Money(Currencies.Gold, 2_000 * height), Money(Currencies.Masks, 5 * height)],
        _ => [Money(Currencies.Gold, 500 * height)],
    };

    private void WriteKitchenRush()
    {
        var board = Leaderboard(KitchenRush, "Kitchen Rush", Currencies.Bows, Festivals.Interval,
            join: "The interval has begun! Win a mission to join the {0}.",
            preview: "The {0} starts with the next interval. Somebody is looking for the spoons.",
            recap: "The {0} is over. The soup is not.", new(ScoreSource.Battles, seats: 20, usualScores: [], ["rush-first", "rush-other"]));
        League(board, Copper, "Kitchen", 120, moving: 0, FourGroups("Head chef", "Sous-chefs", 4, "Cooks", 10, "Dishwashers"), static group => group switch
        {
            0 => [Money(Currencies.Gems, 5), Money(Currencies.Gold, 600)],
            1 => [Money(Currencies.Gems, 2), Money(Currencies.Gold, 400)],
            2 => [Money(Currencies.Gold, 250)],
            _ => [Money(Currencies.Gold, 100)],
        });
    }

    private void WriteMothBall()
    {
        var hall = Leaderboard(HallOfMasks, "Hall of Masks", Currencies.Steps, "",
            join: "Dance with the Moth Queen, and your best evening hangs in the {0} for ever.", preview: "{0}", recap: "{0}",
            new(ScoreSource.RaidBoss, seats: 300, usualScores: [], letterIds: []) { RaidBossId = Raids.MothQueen });
        League(hall, Opal, "All time", 18_000, moving: 0, FourGroups("The golden mask", "Silver masks", 10, "Masks on the wall", 50, "Masks in the drawer"),
            static _ => []);

        var board = Leaderboard(MothBall, "The Moth Queen's Ball", Currencies.Steps, Festivals.Matinee,
            join: "Dance with the Moth Queen to get on the list. Only your best battle counts.", preview: "{0} opens soon.",
            recap: "{0} is over. She is still dancing.",
            new(ScoreSource.RaidBoss, seats: 30, usualScores: [], ["ball-first", "ball-other"]) { RaidBossId = Raids.MothQueen });
        board.TopLeaderboardId = HallOfMasks;
        board.TopLeagueText = Text("You dance in the {0}. The last five go back to the {3}.");
        board.BottomLeagueText = board.MiddleLeagueText = Text("You dance in the {0}. The first five rise to the {2}.");
        board.NoLeagueText = Text("Fight the Moth Queen once, and you are on the list.");
        var groups = FourGroups("First dance", "Long dresses", 5, "The dance floor", 20, "Beside the buffet");
        League(board, Gold, "Ballroom", 24_000, Moving, groups, static group => BallPrizes(group, 2));
        League(board, Copper, "Foyer", 10_000, Moving, groups, static group => BallPrizes(group, 1));
    }

    private static (LootItemType, string, int)[] BallPrizes(int group, int factor) => group switch
    {
        0 => [(LootItemType.Crate, Treasures.QueensTrunk, factor), Money(Currencies.Masks, 60 * factor)],
        1 => [Money(Currencies.Gems, 20 * factor), Money(Currencies.Masks, 40 * factor)],
        2 => [Money(Currencies.Masks, 25 * factor)],
        _ => [Money(Currencies.Masks, 10 * factor)],
    };

    private void WriteTroupes()
    {
        var board = GuildLeaderboard(Troupes, "Masquerade of the Troupes", Currencies.Bows, Festivals.Masquerade,
            join: "Win a mission, and your guild joins the {0}. All your bows are added up.", preview: "The {0} begins soon.",
            recap: "The {0} is over. The carts are packed.",
            new(ScoreSource.Battles, seats: 10, usualScores: [], ["troupe-first", "troupe-other"]));
        board.TopLeagueText = Text("Your guild plays in the {0}. The last two go back to the {3}.");
        board.BottomLeagueText = board.MiddleLeagueText = Text("Your guild plays in the {0}. The first two rise to the {2}.");
        board.NoLeagueText = Text("Your guild has no place yet. One won mission is enough.");
        var groups = FourGroups("Headliners", "Matinee", 3, "Street players", 7, "Still unpacking");
        League(board, Gold, "Grand Tour", 60_000, moving: 2, groups, static group => TroupePrizes(group, 2), static group => LeaderPrizes(group, 2));
        League(board, Copper, "Village Green", 15_000, moving: 2, groups, static group => TroupePrizes(group, 1), static group => LeaderPrizes(group, 1));
    }

    private static (LootItemType, string, int)[] TroupePrizes(int group, int factor) => group switch
    {
        0 => [(LootItemType.Crate, Treasures.OldCrate, factor), Money(Currencies.Gems, 40 * factor), Money(Currencies.Honor, 250 * factor)],
        1 => [Money(Currencies.Gems, 20 * factor), Money(Currencies.Honor, 150 * factor)],
        2 => [Money(Currencies.Honor, 100 * factor)],
        _ => [Money(Currencies.Honor, 50 * factor)],
    };

    private static (LootItemType, string, int)[] LeaderPrizes(int group, int factor) =>
        group < 2 ? [Money(Currencies.RaidTickets, (5 - 3 * group) * factor)] : [];
}
