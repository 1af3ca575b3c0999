using QV.Config;

namespace QV.Tests;

public class MatchTests
{
    /// <summary>
    /// Also checks how often a match was created or extended, since scores and combos depend on it.
    /// </summary>
    [Theory]
    [InlineData("FFE WEW EWE", 0, "")]
    [InlineData("FFF WEW EWE", 1, "3")]
    [InlineData("FWE FEW FFF", 2, "5")]                         // they share a corner
    [InlineData("FFF FFF WEW", 2, "3 3")]                       // adjacent matches stay separate
    [InlineData("FFF FFF FFF", 5, "9")]
    [InlineData("FFF FEF FWF WEW EWE", 4, "7")]                 // two columns joined by the top row
    [InlineData("WEW EWE FEF FWF FFF", 3, "7")]
    [InlineData("FF.FF WEWEW", 0, "")]
    public void Runs_that_share_a_tile_are_one_match(string rows, int matches, string lengths)
    {
        var matcher = new BoardMatcher(TestBoard.Parse(rows));
        Assert.Equal(matches, matcher.PerformMatch(0, markUpgrades: false));
        Assert.Equal(lengths, string.Join(' ', matcher.MatchGroups.Select(group => group.MatchLength)));
        Assert.Equal(0, matcher.PerformMatch(0, markUpgrades: false));
        Assert.Empty(matcher.GetMatches(1, RouteType.None, null));
    }

    [Fact]
    public void Petrified_and_destroyed_gems_end_a_run()
    {
        var board = TestBoard.Parse("FFFFF EEEEE");
        board.GetBoardGem(2, 1)!.AddGemStatus(new(SkillEffectType.GemPetrify), null, 1);
        board.GetBoardGem(2, 0)!.DestroyGem();
        Assert.Equal(0, new BoardMatcher(board).PerformMatch(0, markUpgrades: false));
    }

    [Theory]
    [InlineData(null, 0, 0)]
    [InlineData(null, 2, 2)]
    [InlineData(1.5, 1, 3)]
    public void A_status_lasts_as_long_as_its_effect_or_permanently_without_one(double? turns, int skew, int lasts)
    {
        var effect = new SkillEffect(SkillEffectType.TileArmor);
        if (turns is { } duration) effect.Duration = new(duration);
        var status = TestBoard.Parse("F").AddTileStatus(new(0, 0), null, effect, skew);
        Assert.Equal((TileStatus.Armor, lasts), (status.Status, Enumerable.Range(1, 9).FirstOrDefault(_ => status.DecrementTurns())));
    }

    [Fact]
    public void The_newest_gem_of_a_long_match_becomes_a_power_gem()
    {
        var board = TestBoard.Parse("WEWEW FFEFF EWFWE");
        board.Swap(new(2, 0), new(2, 1), record: false);
        var matcher = new BoardMatcher(board);
        matcher.PerformMatch(0, markUpgrades: true);
        var match = Assert.Single(matcher.GetMatches(0, RouteType.Manhattan, null));
        Assert.Equal((5, MatchType.Group), (match.PrimaryMatchCount, match.MatchType));
        Assert.Equal(new(2, 1), match.InfoGetUpgradeGem()!.Coord);
        Assert.All(match.InfoGetGems(), gem => Assert.Equal(new(2, 1), gem.Route![^1]));

        board.ClearMatch(match);
        board.UpgradeSlurpGemsForMatches(new Dictionary<MatchGroup, BoardGem> { [match.MatchGroup!] = match.InfoGetUpgradeGem()! }, allowDowngrade: false);
        Assert.Equal("WEWEW ..F2.. EWEWE", board.Show());
    }

    [Fact]
    public void Power_gems_make_a_match_critical_and_increase_its_value()
    {
        var matcher = new BoardMatcher(TestBoard.Parse("F1FF2"));
        matcher.PerformMatch(0, markUpgrades: false);
        var match = Assert.Single(matcher.GetMatches(0, RouteType.None, null));
        Assert.Equal((MatchType.CriticalStrike, 6, 3.5f), (match.MatchType, match.PrimaryMatchCount, match.InfoGetCriticalMultiplier()));
    }

    [Fact]
    public void Swapping_two_power_gems_removes_all_gems_of_their_affinities()
    {
        var board = TestBoard.Parse("F1W1EF WEFW EFEE");
        var matcher = new BoardMatcher(board);
        matcher.PerformTeamUpMatch(new(0, 2), new(1, 2), 0);
        var match = Assert.Single(matcher.GetMatches(0, RouteType.None, null));
        Assert.Equal((MatchType.TeamUp, 7, 5, 4), (match.MatchType, match.InfoGetMatchLength(), match.PrimaryMatchCount, match.SecondaryMatchCount));
        Assert.Equal(5, match.InfoGetGems().Count);

        board.ClearMatch(match);
        Assert.Equal("..E. .E.. E.EE", board.Show());
    }

    [Fact]
    public void Collapses_remove_connected_gems_within_the_gems_shape()
    {
        var board = TestBoard.Parse("WFWF FFWE EFFE", rules => (rules.CollapseRank, rules.MinimumCollapseLength) = (1, 3));
        var matcher = new BoardMatcher(board);
        matcher.PerformCollapseMatch(0, matchesAreGreedy: true);
        var match = Assert.Single(matcher.MatchGroups);
        Assert.Equal((AffinityID.Fire, 4), (match.Affinity, match.MatchLength));
    }

    [Fact]
    public void Gems_fall_past_tiles_that_are_kept_open()
    {
        var board = TestBoard.Parse("W . F .");
        Assert.Equal("(0,1)--(0,0) (0,3)--(0,1)", Falls(board.DropTiles()));
        Assert.Equal(". . W F", board.Show());

        board = TestBoard.Parse("W . F .");
        Assert.Equal("(0,3)--(0,2)", Falls(board.DropTiles(new HashSet<BoardCoord> { new(0, 0) })));

        static string Falls(List<LineSegment<BoardCoord>> falls) => string.Join(' ', falls.Select(fall => $"{fall.Begin}--{fall.End}"));
    }

    /// <summary>Lines are written as "left,bottom right,top".</summary>
    [Theory]
    [InlineData("0,0 2,0", "0,0 2,0", 0)]
    [InlineData("2,0 4,0", "1,0 1,2", 1)]
    [InlineData("2,0 4,0", "2,0 2,2", -1)]
    [InlineData("1,0 1,2", "2,0 4,0", -1)]
    [InlineData("2,0 2,2", "2,0 4,0", 1)]
    [InlineData("0,0 2,0", "1,0 3,0", -1)]
    [InlineData("1,0 5,0", "1,0 3,0", 1)]
    [InlineData("1,0 2,0", "1,0 3,0", -1)]
    [InlineData("4,1 4,3", "0,0 0,2", 1)]
    public void Lines_are_ordered_for_a_sweep(string left, string right, int order) =>
        Assert.Equal(order, MatchLine.SweepEventCompare(Line(left), Line(right)));

    [Fact]
    public void A_sweep_meets_rows_at_both_ends_and_columns_once()
    {
        var (left, right) = (Line("0,0 2,0"), Line("2,3 4,3"));
        var (first, second) = (Line("1,0 1,2"), Line("3,0 3,2"));
        Assert.Equal([left, first, right, left, second, right], BoardMatcher.GenerateMergeSweepEvents([left, first, right, second]));
    }

    private static MatchLine Line(string ends)
    {
        var numbers = ends.Split(' ', ',').Select(int.Parse).ToArray();
        return new() { AffinityId = AffinityID.Fire, Min = new(numbers[0], numbers[1]), Max = new(numbers[2], numbers[3]) };
    }
}
