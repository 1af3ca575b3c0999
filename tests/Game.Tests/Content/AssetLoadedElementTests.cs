using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class AssetLoadedElementTests : ScreenTest
{
    private readonly SceneObject _page;

    public AssetLoadedElementTests()
    {
        Open(new ActivityMapModel());
        _page = new SceneObject("page", World.AddScene("views").Root, layout: true);
    }

    [Fact]
    public void A_card_is_made_once_and_fills_its_place()
    {
        var element = _page.Add(new AssetLoadedCurrencyCard { CurrencyId = Data.Settings.GoldCurrencyId, Amount = 5 });
        element.Setup(element);
        element.Amount = 7;
        element.Setup(element);
        var card = Assert.Single(_page.GetAllBelow<CurrencyCard>());
        Assert.Equal(_page.Rect.Size, card.Object.Rect.Size);
        Assert.Equal(["Gold", "7"], card.Object.GetAllBelow<Label>().Select(label => label.Text));
    }

    [Fact]
    public void A_card_in_the_scene_is_used_instead_of_a_new_one()
    {
        var own = ChromeManager.Instance.Cards.MakeCard<GiftCard>();
        own.Object.SetParent(_page);
        var element = _page.Add(new AssetLoadedGiftCard { GiftId = "bouquet", Amount = 3, GiftCard = own });
        element.Setup(element);
        Assert.Same(own, Assert.Single(_page.GetAllBelow<GiftCard>(inactiveToo: true)));
        Assert.Contains("3", own.Object.GetAllBelow<Label>(inactiveToo: true).Select(label => label.Text));
    }

    [Theory]
    [InlineData(1, null, false, "gold")]
    [InlineData(9, null, false, "gold")]
    [InlineData(10, null, false, "tin")]
    [InlineData(0, "league", true, "gold")]
    [InlineData(0, "league", false, "tin")]
    [InlineData(0, null, true, "tin")]
    public void The_trophy_is_that_of_the_players_place(int place, string? provisional, bool showsBest, string trophy)
    {
        LeaderboardRibbon Ribbon(string id, int from, int to) => new() { LeaderboardRibbonId = id, PositionStart = from, PositionEnd = to, TrophyAssetId = id };
        Data.Leaderboards["board"] = new()
        {
            Leagues = new()
            {
                ["league"] = new()
                {
                    LeaderboardLeagueId = "league",
                    Ribbons = new() { ["tin"] = Ribbon("tin", 50, 99), ["gold"] = Ribbon("gold", 1, 10) }
                }
            },
        };
        Data.Leaderboards["board"].Setup(Data);
        foreach (var id in new[] { "gold", "tin" }) Data.Assets[id] = new() { AssetId = id, AssetPath = $"pictures/ui/league_{id}" };
        Me.Leaderboards = place == 0 ? [] : new() { ["board"] = new() { LeaderboardLeagueId = "league", YourPlacement = place } };
        Me.ProvisionalLeaderboardPlacements = provisional is null ? [] : new() { ["board"] = provisional };

        _page.Add<Image>();
        var element = _page.Add(new AssetLoadedLeaderboardRibbonTrophy { LeaderboardId = "board", LoadTopRibbonIfProvisional = showsBest });
        element.Setup(element);
        Driver.Until(() => _page.Need<Image>().Picture is not null, "the trophy");
        Assert.Same(World.Service<Assets>().Get<Picture>($"pictures/ui/league_{trophy}"), _page.Need<Image>().Picture);
    }
}
