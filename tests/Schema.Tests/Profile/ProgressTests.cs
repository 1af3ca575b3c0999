using QV.Config;
using QV.Profile;
using Vantorial.Tests;

namespace Vantorial.Schema.Tests;

public sealed class ProgressTests
{
    private readonly SmallGame _game = new();

    private Player Start(int level, long xp, int vipLevel = 0)
    {
        _game.Data.PlayerLevelCurve =
            [.. new[] { 0, 100, 300 }.Select((needed, rank) => new PlayerLevelCurve { Xp = needed, Display = $"{rank + 1}", MaxTeams = rank < 2 ? 5 : 6 })];
        _game.Data.VipLevelCurve = [.. new[] { 0, 10, 30 }.Select((needed, rank) => new VipLevelCurve(rank + 1, needed) { AdditionalTeams = rank })];
        _game.Me.Stats = new(level, 0, 0, 0, 0, 0, 0, vipLevel);
        _game.Me.Currencies = new() { ["xp"] = new("xp", 0, xp, 0) };
        return _game.Start();
    }

    [Theory]
    [InlineData(0, 99, false, "1", 100)]
    [InlineData(0, 100, true, "1", 100)]
    [InlineData(1, 100, false, "2", 300)]
    [InlineData(2, 300, true, "3", 300)]
    [InlineData(9, 0, false, "3", 300)]
    public void Experience_determines_the_rank(int level, long xp, bool isDue, string display, int next)
    {
        var player = Start(level, xp);
        Assert.Equal((isDue, display, next), (player.HasPendingRankUp(), player.RankDisplay, player.GetXpToNextPlayerRank()));
        Assert.Equal(level >= 2, player.IsAtMaxPlayerRank());
    }

    [Fact]
    public void Experience_is_shown_once_and_not_together_with_a_new_rank()
    {
        var player = Start(level: 0, xp: 40);
        Assert.False(player.HasPendingXpToast());
        player.Currencies!["xp"].Amount = 70;
        Assert.Equal((true, 30), (player.HasPendingXpToast(), player.GetToastableXp()));
        player.Currencies["xp"].Amount = 100;
        Assert.False(player.HasPendingXpToast());
        player.SetLastToastedXp();
        Assert.Equal(0, player.GetToastableXp());
    }

    [Fact]
    public void Subscription_bonuses_add_up_while_it_is_active()
    {
        var player = Start(level: 0, xp: 0, vipLevel: 2);
        Assert.Equal(0, player.GetVipAdditionalTeams(2));
        player.VipInfo = new(active: true, false, false);
        Assert.Equal([0, 1, 3], Enumerable.Range(0, 3).Select(player.GetVipAdditionalTeams));
        Assert.Equal("3", player.GetVipLevelDisplay());
        Assert.Equal([1, 1, 2, 3, 3], new[] { 0, 1, 2, 3, 9 }.Select(player.GetDisplayLevelForConfigLevel));
        Assert.Equal(6, player.NextRankForMaxTeamIncrease()!.MaxTeams);

        // Without any levels, there is no next one.
        _game.Data.VipLevelCurve.Clear();
        Assert.False(player.HasPendingVipLevelUp);
    }

    [Theory]
    [InlineData(45, 2, 22)]
    [InlineData(1, 3, 1)]
    [InlineData(45, 0, 45)]
    public void The_subscription_shortens_the_rest_of_helpers(int minutes, double divisor, int expected)
    {
        var player = Start(level: 0, xp: 0);
        player.VipInfo = new(active: true, false, false);
        _game.Data.VipSettings.VipSocialRestingImproveScale = divisor;
        Assert.Equal(expected, player.GetModifiedSocialRestingMinutes(minutes));
    }

    /// <summary>Two regions with five and four missions, and one without missions.</summary>
    [Theory]
    [InlineData(null, "", "one", "one0", 0, 0, false)]
    [InlineData("one0", "", "one", "one1", 0, 1, false)]
    [InlineData("one4", "one", "two", "two0", 1, 5, false)]
    [InlineData("two1", "one", "two", "two2", 1, 7, false)]
    [InlineData("two3", "two", "two", "two3", 2, 9, true)]
    [InlineData("gone", "", "one", "one0", 0, 0, false)]
    public void Campaign_progress_is_derived_from_the_highest_mission(string? furthest, string completed, string region, string mission, int regions,
        int missions, bool isDone)
    {
        var data = _game.Data;
        data.Worlds["world"] = new() { WorldId = "world" };
        data.WorldRegionIdsLookup["world"] = new("world", ["one", "empty", "two"]);
        foreach (var (id, count) in new[] { ("one", 5), ("empty", 0), ("two", 4) })
        {
            data.Regions[id] = new() { RegionId = id, WorldId = "world" };
            data.RegionMissionIdsLookup[id] = new(id, [.. Enumerable.Range(0, count).Select(number => $"{id}{number}")]);
            foreach (var missionId in data.RegionMissionIdsLookup[id].MissionIds) data.Missions[missionId] = new() { MissionId = missionId, ParentId = id };
        }
        if (furthest is not null) _game.Me.HighestCompletedMissionIds = new() { ["world"] = furthest };
        var player = _game.Start();
        Assert.Empty(_game.Log);
        Assert.Equal((completed, region, mission),
            (player.GetHighestCompletedRegionId("world"), player.GetHighestUnlockedRegionId("world"), player.GetHighestUnlockedMissionId("world")));
        Assert.Equal((regions, missions, isDone),
            (player.GetWorldCompletedRegionCount("world"), player.GetWorldCompletedMissionCount("world"), player.IsWorldCompleted("world")));
        Assert.Equal(regions > 0, data.Regions["one"].IsCompleted());
    }

    [Theory]
    [InlineData(10, QuestStatus.Active, QuestClaimType.Auto, true, true)]
    [InlineData(10, QuestStatus.Active, QuestClaimType.Solo, true, false)]
    [InlineData(10, QuestStatus.Completed, QuestClaimType.Auto, false, false)]
    [InlineData(11, QuestStatus.Active, QuestClaimType.Auto, false, false)]
    public void A_quest_is_claimable_when_completed_and_not_claimed(long progress, QuestStatus status, QuestClaimType type,
        bool isClaimable, bool isAutoClaimable)
    {
        _game.Data.Quests["quest"] = new() { Quantity = 10, ClaimType = type };
        var quest = new QuestInfo("quest", status, progress);
        quest.Setup(_game.Data);
        Assert.Equal((isClaimable, isAutoClaimable), (quest.Claimable, quest.AutoClaimable));
    }

    [Fact]
    public void A_multi_quest_has_the_average_progress_of_its_quests()
    {
        _game.Data.Quests["half"] = new() { Quantity = 2 };
        _game.Data.Quests["all"] = new() { Quantity = 1, PrimaryTarget = new() { QuestIds = ["half", "unheard of"] } };
        _game.Data.Quests["circle"] = new() { Quantity = 1, PrimaryTarget = new() { QuestIds = ["circle"] } };
        _game.Me.Quests = new()
        {
            ["half"] = new("half", QuestStatus.Active, 1),
            ["all"] = new("all", QuestStatus.Active, 0),
            ["circle"] = new("circle", QuestStatus.Active, 0)
        };
        var player = _game.Start();
        Assert.Equal(0.25f, player.Quests!["all"].NormalizedGranularProgress(player));
        Assert.Equal(0, player.Quests["circle"].NormalizedGranularProgress(player));
    }
}
