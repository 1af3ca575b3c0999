/*
 * Checks the operations that records offer beyond reading and writing: dates, odds, amounts,
 * paths, conditions, comparisons and board coordinates. The tests don't depend on each other. Most
 * state a rule through a few boundary values, such as invalid dates, empty boxes or an undefined
 * operator.
 */
using QV;
using QV.Config;
using QV.Profile;

namespace Vantorial.Schema.Tests;

public sealed class RecordOperationsTests
{
    private static readonly DateTimeUTC Acquired = DateTimeUTC.Epoc;

    /// <summary>
    /// The rows cover one minute after the epoch, one second before it, which must give negative
    /// milliseconds, and a leap day.
    /// </summary>
    [Theory]
    [InlineData(1970, 1, 1, 0, 1, 0, 60_000)]
    [InlineData(1969, 12, 31, 23, 59, 59, -1000)]
    [InlineData(2024, 2, 29, 12, 0, 0, 1_709_208_000_000)]
    public void A_date_keeps_its_fields_and_milliseconds(int year, int month, int day, int hour, int minute, int second, long unix)
    {
        var time = new DateTime(year, month, day, hour, minute, second, DateTimeKind.Utc);
        var moment = DateTimeUTC.FromDateTime(time);
        Assert.Equal(unix, moment.Unix);
        Assert.Equal(time, moment.ToDateTime());
        Assert.Equal(time, DateTimeUTC.FromDateTime(moment.ToDateTime()).ToDateTime());
    }

    /// <summary>
    /// Each row has a field outside the calendar, such as 31 April, 29 February in a common year,
    /// or hour 24. Conversion falls back to the epoch instead of throwing, and the last argument of
    /// 5 doesn't influence the result.
    /// </summary>
    [Theory]
    [InlineData(2024, 0, 1, 0)]
    [InlineData(2024, 4, 31, 0)]
    [InlineData(2023, 2, 29, 0)]
    [InlineData(2024, 1, 1, 24)]
    [InlineData(0, 0, 0, 0)]
    [InlineData(-1, 1, 1, -1)]
    public void An_invalid_date_is_read_as_the_start_of_1970(short year, sbyte month, sbyte day, sbyte hour) =>
        Assert.Equal(DateTime.UnixEpoch, new DateTimeUTC(year, month, day, hour, 0, 0, 5).ToDateTime());

    [Fact]
    public void Dates_are_compared_by_their_calendar_fields()
    {
        // Every field but the year is higher here than in the first date compared, so the year has
        // to decide. The last argument takes no part: 9 and 0 still compare as equal.
        var lastSecond = new DateTimeUTC(2020, 12, 31, 23, 59, 59, 9);
        Assert.True(lastSecond.CompareTo(new(2021, 1, 1, 0, 0, 0, 1)) < 0);
        Assert.Equal(0, lastSecond.CompareTo(new(2020, 12, 31, 23, 59, 59, 0)));
    }

    [Fact]
    public void DeltaSize_counts_the_members_of_an_update()
    {
        // Four members are assigned but three count: empty tables and false are part of an update,
        // while null is not.
        var update = new Player { Heroes = [], GuildInfo = null, HasAutoDustToShow = false, SocialPollTags = [] };
        Assert.Equal(3, update.DeltaSize);
        Assert.Equal(0, new Player().DeltaSize);
    }

    [Fact]
    public void The_text_of_an_account_does_not_contain_its_token()
    {
        var account = new BasicInfo("gamer", "Ida", Acquired, 1, 2, "the token", "game", true);
        // Leaving out the first letter catches the value as well as a member name, whether it is
        // written with a capital or not.
        Assert.DoesNotContain("oken", account.ToString());
        // The account is printed inside a player here, and the members around the token follow
        // each other directly.
        Assert.Contains("SchemaVersion: 2, QuorvikGameId: game", new Player { BasicInfo = account }.ToString());
    }

    /// <summary>
    /// In the first row, 5 of this kind remain among 40 in total, so the odds are 5 / 40 = 0.125,
    /// and the multiples are five times that. When nothing of the kind or nothing at all remains,
    /// the result is 0 and not a division by zero.
    /// </summary>
    [Theory]
    [InlineData(5, 10, 10, 50, 0.125f, 0.625f)]
    [InlineData(10, 10, 10, 50, 0f, 0f)]
    [InlineData(0, 0, 0, 0, 0f, 0f)]
    [InlineData(50, 50, 50, 50, 0f, 0f)]
    public void The_odds_of_a_loot_box_depend_on_its_remaining_contents(int used, int total, int allUsed, int allTotal, float odds, float multiples)
    {
        var box = new LootBoxInfo(LootBoxStatus.Active, false, new() { ["fire"] = new(used, total), ["all"] = new(allUsed, allTotal) });
        Assert.Equal(odds, box.FractionOdds("fire"));
        Assert.Equal(multiples, box.MultiplesOdds("fire"), 0.00001f);
    }

    [Fact]
    public void AddToAmount_only_changes_countable_rewards()
    {
        var gems = new Reward("gems", LootItemType.Currency, 5);
        var hero = new Reward("seer", LootItemType.Hero, 5);
        gems.AddToAmount(3);
        hero.AddToAmount(3);
        Assert.Equal((8, 5), (gems.Amount, hero.Amount));
    }

    [Fact]
    public void A_path_in_parts_takes_precedence_over_the_whole_one()
    {
        var asset = new Asset("id", "bundle", "whole/path", AssetType.Image);
        Assert.Equal("whole/path", asset.GetAssetPath());
        // As soon as the parts are set they win, even when the list is empty: the path is then
        // empty and doesn't fall back to the whole one.
        asset.AssetPathSp = ["in", "parts"];
        Assert.Equal("in/parts", asset.GetAssetPath());
        asset.AssetPathSp = [];
        Assert.Equal("", asset.GetAssetPath());
    }

    /// <summary>Without an amount, these conditions require one. Currency conditions accept an empty balance.</summary>
    [Theory]
    [InlineData(typeof(CatalystGate), 1L)]
    [InlineData(typeof(GiftGate), 1L)]
    [InlineData(typeof(CurrencyGate), 0L)]
    public void Item_conditions_require_one_by_default(Type gate, long least)
    {
        // The gates are created from their type, so Min is accessed by name.
        var record = (QV.Wire.Record)Activator.CreateInstance(gate)!;
        Assert.Equal(least, record["Min"]);
        // A default of 1 counts as set, while the 0 of a currency gate counts as not set although
        // it can be read.
        Assert.Equal(least == 1, record.IsSet("Min"));
    }

    [Fact]
    public void A_gate_keeps_only_the_last_condition_that_was_set()
    {
        // The initializer assigns Rank first and InGuild second, so the second assignment drops
        // the first condition.
        var gate = new Gate2 { Rank = new() { Show = 3 }, InGuild = new() };
        Assert.Null(gate.Rank);
        // IsSetRank stays true after the condition is gone, so it can't tell which condition the
        // gate holds.
        Assert.True(gate.IsSetRank);
        Assert.Equal("Gate2(InGuild: InGuildGate())", gate.ToString());
    }

    [Fact]
    public void The_type_of_a_ledger_event_is_the_member_that_is_set()
    {
        Assert.Equal((int)QV.Protocol.POW.EventType.EnemyDeath, new QV.Protocol.POW.Event(7) { EnemyDeath = new(2) }.GetEventType());
        // The constructor argument is not one of the alternatives, so an event with nothing else
        // has no type and gives -1.
        Assert.Equal(-1, new QV.Protocol.POW.Event(7).GetEventType());
    }

    /// <summary>
    /// The accepted signs are the expected results for a smaller, an equal and a greater left
    /// value: "&lt;=" stands for true, true, false. An undefined operator accepts nothing.
    /// </summary>
    [Theory]
    [InlineData(ComparisonOperator.LessThan, "<")]
    [InlineData(ComparisonOperator.LessThanOrEqual, "<=")]
    [InlineData(ComparisonOperator.Equal, "=")]
    [InlineData(ComparisonOperator.GreaterThanOrEqual, ">=")]
    [InlineData(ComparisonOperator.GreaterThan, ">")]
    [InlineData((ComparisonOperator)99, "")]
    public void Operators_compare_values_of_any_kind(ComparisonOperator op, string accepted)
    {
        Assert.Equal((accepted.Contains('<'), accepted.Contains('='), accepted.Contains('>')),
            (op.Eval(2, 3), op.Eval(3.5, 3.5), op.Eval(new Version(2, 0), new(1, 9))));
        // With object as the type, an int meets a string, and their comparison throws instead of
        // returning false.
        Assert.Throws<ArgumentException>(() => op.Eval<object>(1, "1"));
    }

    [Fact]
    public void The_bounds_of_tiles_are_their_lowest_and_highest_index()
    {
        var board = new Grid();
        // With 7 columns, index 5 is column 5 of row 0, and index 100 = 14 * 7 + 2 is column 2 of
        // row 14. The results are these two tiles, not the corners of a rectangle around all
        // tiles, so index 50 has no effect.
        var tiles = BitField128.MaskIndex(100) | BitField128.MaskIndex(5) | BitField128.MaskIndex(50);
        Assert.Equal([new(5, 0), new(2, 14)], BoardCoord.BoundsFromBitmap(board, tiles));
        Assert.Equal([BoardCoord.NullBoardCoord, BoardCoord.NullBoardCoord], BoardCoord.BoundsFromBitmap(board, default));
    }

    [Fact]
    public void Steps_of_the_tutorial_are_listed_without_end_states()
    {
        // Every public field is cast to a string, so a constant of another type would break this
        // test. Both lists are sorted because only their contents matter.
        var ids = typeof(Config_TutorialConstants).GetFields().Select(static field => (string)field.GetValue(null)!).Where(static id => !id.EndsWith("_end"));
        Assert.Equal(ids.Order(), Config_TutorialConstants.EditorTutorialIds.Order());
    }

    private sealed class Grid : IGemGrid
    {
        public int NumCols => 7;
        public int NumRows => 15;
        public int GetLengthForShape(BitField128 shape) => shape.CountBits();
    }
}
