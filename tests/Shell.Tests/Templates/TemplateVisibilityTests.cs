using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests.Templates;

public sealed class TemplateVisibilityTests : TemplateTest
{
    private bool Shows(TemplateVisibility element)
    {
        Part(element);
        Setup("words");
        return element.Object.Active;
    }

    public TemplateVisibilityTests() => Words("words", "yes=YES; no=; zero=0; name=Moth; other=moth");

    [Theory]
    [InlineData("{yes}", true)]
    [InlineData("{no}", false)]
    [InlineData("{zero}", true)]
    [InlineData("{nobody}", true)]
    [InlineData("", false)]
    public void A_flag_is_true_for_any_text(string flag, bool isUp)
    {
        Assert.Equal(isUp, Shows(new TemplateAssetVisibilityFlag { Flag = flag }));
        Assert.Equal(!isUp, Shows(new TemplateAssetVisibilityFlag { Flag = flag, Invert = true }));
    }

    [Fact]
    public void Two_flags_and_two_texts_are_compared()
    {
        Assert.True(Shows(new TemplateAssetVisibility2Flag { Flag1 = "{yes}", Flag2 = "{no}" }));
        Assert.False(Shows(new TemplateAssetVisibility2Flag { Flag1 = "{yes}", Flag2 = "{no}", ConditionAnd = true }));
        Assert.True(Shows(new TemplateAssetVisibilityStringEqual { StringA = "{name}", StringB = "{other}" }));
        Assert.False(Shows(new TemplateAssetVisibilityStringEqual { StringA = "{name}", StringB = "{other}", CaseSensitive = true }));
    }

    [Theory]
    [InlineData("{left}", "5", true)]
    [InlineData("{left}", "4", false)]
    [InlineData("{no}", "5", false)]
    public void Two_numbers_are_compared(string left, string right, bool isSmaller)
    {
        Words("words", "left=4; no=");
        Assert.Equal(isSmaller, Shows(new TemplateAssetVisibilityNumber { LeftValue = left, Comparison = ComparisonOperation.LessThan, RightValue = right }));
        Assert.Equal(!isSmaller,
            Shows(new TemplateAssetVisibilityNumber { LeftValue = left, Comparison = ComparisonOperation.LessThan, RightValue = right, Invert = true }));
    }

    /// <summary>The player has rank 4, that is, level 3 counted from 0.</summary>
    [Theory]
    [InlineData("", "5", "", "", false)]
    [InlineData("1", "5", "", "", false)]
    [InlineData("1", "4", "", "", true)]
    [InlineData("1", "5", "", "YES", true)]
    [InlineData("1", "1", "4", "", false)]
    [InlineData("1", "1", "5", "", true)]
    public void The_rank_determines_visible_locked_and_hidden_objects(string show, string unlock, string hide, string showIfLocked, bool isShown)
    {
        Assert.Equal(isShown,
            Shows(new TemplateAssetPlayerRankVisibility { ShowRank = show, UnlockRank = unlock, HideRank = hide, ShowIfLocked = showIfLocked }));
        Assert.Equal(!isShown,
            Shows(new TemplateAssetPlayerRankVisibility { ShowRank = show, UnlockRank = unlock, HideRank = hide, ShowIfLocked = showIfLocked, Invert = true }));
    }

    /// <summary>The subscription has level 2, counted from 1.</summary>
    [Theory]
    [InlineData("2", "", true)]
    [InlineData("3", "", false)]
    [InlineData("1", "2", false)]
    [InlineData("", "", false)]
    public void The_subscription_level_determines_visibility(string unlock, string hide, bool isShown)
    {
        Assert.Equal(isShown, Shows(new TemplateAssetPlayerVipRankVisibility { UnlockVipLevel = unlock, HideVipLevel = hide }));
        Assert.Equal(!isShown, Shows(new TemplateAssetPlayerVipRankInvertVisibility { UnlockVipLevel = unlock, HideVipLevel = hide, Invert = true }));
    }

    [Fact]
    public void Gates_show_unlocked_content_and_optionally_locked_content()
    {
        Data.Gates2 = new() { ["soon"] = new() { Rank = new() { Show = 1, Unlock = 10 } } };
        Assert.False(Shows(new TemplateAssetGateVisibility { Gates = "soon" }));
        Assert.True(Shows(new TemplateAssetGateVisibility { Gates = "soon", AllowLockedState = "YES" }));
        Assert.True(Shows(new TemplateAssetGateVisibility { Gates = "soon", Invert = "YES" }));
        Assert.True(Shows(new TemplateAssetShowCondition { ShowCondition = ShowCondition.NotInGuild }));
        Assert.False(Shows(new TemplateAssetShowConditionVisibility { ShowCondition = "inguild" }));
        Assert.True(Shows(new TemplateAssetShowConditionVisibility()));
        Assert.Empty(Errors);
        Assert.False(Shows(new TemplateAssetShowConditionVisibility { ShowCondition = "InLove" }));
        Assert.Contains("InLove", Assert.Single(Errors));
    }

    [Fact]
    public void Event_visibility_updates_without_player_input()
    {
        var now = ServerTimeManager.Instance.GetUTC();
        DateTimeUTC At(int seconds) => DateTimeUTC.FromDateTime(now.AddSeconds(seconds));
        Data.Events["fair"] = new("fair", At(4), At(8), At(12), At(16), 0, "");
        var main = Part(new TemplateAssetEventVisibility { EventIds = "<lost,fair>", EventPhases = "main" });
        var all = Part(new TemplateAssetEventVisibility { EventIds = "fair" });
        var never = Part(new TemplateAssetEventVisibility { EventIds = "fair", Invert = "YES" });
        var always = Part(new TemplateAssetEventVisibility());
        Setup();
        var shown = new List<string>();
        for (var second = 2; second < 20; second += 4)
        {
            Frames(second == 2 ? 2 * 64 : 4 * 64);
            shown.Add(string.Concat(new[] { main, all, never, always }.Select(element => element.Object.Active ? '#' : '.')));
        }
        Assert.Equal(["..##", ".#.#", "##.#", ".#.#", "..##"], shown);
    }

    [Fact]
    public void Progress_in_the_campaign_is_compared_with_a_number()
    {
        Data.Regions["meadow"] = new() { RegionId = "meadow", WorldId = "campaign" };
        Data.RegionMissionIdsLookup["meadow"] = new("meadow", ["first", "second", "third"]);
        (Data.EnvironmentAssets["stage"], Data.MusicAssets["song"]) = (new(), new());
        Data.WorldRegionIdsLookup["campaign"] = new("campaign", ["meadow"]);
        foreach (var id in Data.RegionMissionIdsLookup["meadow"].MissionIds)
        {
            Data.Missions[id] = new()
            {
                MissionId = id, ParentId = "meadow", ParentType = MissionParentType.Region, ThreeStarMoveAmount = 5, TwoStarMoveAmount = 8,
                EnvironmentAssetId = "stage", MusicAssetId = "song", BossMusicAssetId = "song",
            };
        }
        Data.Setup();
        ProfileManager.Instance.ApplyUpdate(new()
        {
            HighestCompletedMissionIds = new() { ["campaign"] = "second" },
            CompletedMissionMoves = new() { ["first"] = 5, ["second"] = 8 }
        });

        bool Region(TemplateRegionProgressVisibility.CurrentValue value, ComparisonOperation operation, int right) =>
            Shows(new TemplateRegionProgressVisibility { RegionId = "meadow", LeftValue = value, Comparison = operation, RightValue = $"{right}" });
        Assert.True(Region(TemplateRegionProgressVisibility.CurrentValue.MissionCompleted, ComparisonOperation.Equal, 2));
        Assert.False(Region(TemplateRegionProgressVisibility.CurrentValue.MissionCompleted, ComparisonOperation.GreaterThan, 2));
        Assert.True(Region(TemplateRegionProgressVisibility.CurrentValue.StarEarned, ComparisonOperation.LessThanEqual, 5));
        Assert.False(Region(TemplateRegionProgressVisibility.CurrentValue.StarEarned, ComparisonOperation.LessThan, 5));
        Assert.True(Shows(new TemplateWorldProgressVisibility
        {
            WorldId = "campaign",
            LeftValue = TemplateWorldProgressVisibility.CurrentValue.RegionCompleted, RightValue = "0"
        }));
        Assert.True(Shows(new TemplateWorldProgressVisibility { WorldId = "campaign", Comparison = ComparisonOperation.GreaterThanEqual, RightValue = "2" }));
        Assert.Empty(Errors);
    }

    [Fact]
    public void An_offer_counts_as_seen_when_it_is_scrolled_into_view()
    {
        var content = Place("content", 0, 0, 100, 400, Place("list", 0, 300, 100, 100));
        content.Parent!.Add(new ScrollView { Content = content.Rect });
        var view = content.Add<TemplateAssetView>();
        Place("top", 0, 0, 100, 50, content).Add(new TemplateAssetCardOfferSeen { CardOfferId = "near" });
        Place("end", 0, 350, 100, 50, content).Add(new TemplateAssetGachaOfferSeen { GachaOfferId = "far" });
        Place("badge", 0, 0, 10, 10, content).Add(new TemplateAssetCardOfferSeenVisibility { CardOfferId = "near", Invert = "YES" });
        Data.GachaOffers["far"] = new() { LinkedGachaOfferId = "further" };
        var pending = ProfileManager.Player.PendingOffersSeen;
        view.Setup(null, []);
        Frames(3);
        Assert.Empty(pending);
        Frames(10);
        Assert.Equal(["near"], pending);
        content.Rect.AnchoredPosition += new Vector2(0, 300);
        Frames(3);
        Assert.Equal(["far", "further", "near"], pending.Order());

        // The badge stays until the server has confirmed it.
        view.OnProfileRefresh();
        Assert.True(content.Find("badge")!.Active);
        ProfileManager.Instance.ApplyUpdate(new() { SeenOfferIds = ["near"] });
        view.OnProfileRefresh();
        Assert.False(content.Find("badge")!.Active);
        Frames(20);
        Assert.Empty(Errors);
    }
}
