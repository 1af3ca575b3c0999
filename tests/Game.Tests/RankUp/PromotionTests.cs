using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the modals that open after the player's rank or VIP level has risen.</summary>
public sealed class PromotionTests : ScreenTest
{
    private static SceneModel? Shown => ModalManager.Instance.ModalController?.SceneModel;

    private void Earn(string currency, int amount) => Game.Change(player => player.Grant(new Reward(currency, LootItemType.Currency, amount)));

    /// <summary>Waits for the celebration of a new rank, and ends it with a tap.</summary>
    private List<string> Celebrate()
    {
        Driver.Until(() => Shown is PlayerRankUpModel, "the celebration");
        Settle();
        Driver.TapBeside();
        Driver.Pass(1);
        Assert.True(Shows("CONTINUE") && World.Pointer.Enabled);
        return [.. ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<Label>().Select(static label => label.Text)];
    }

    private void Close()
    {
        World.Type(Key.Escape);
        Settle();
    }

    [Fact]
    public void New_ranks_are_celebrated_together_and_once_at_home_and_on_the_way_to_a_screen()
    {
        Open(new HeroBookSceneModel());
        Earn("xp", Data.PlayerLevelCurve[2].Xp);
        var texts = Celebrate();
        Assert.Contains(Data.PlayerLevelCurve[2].Display, texts);
        // The sum of both ranks.
        Assert.Contains("500", texts);
        Assert.Equal(2, Me.Stats!.Level);
        Close();
        Assert.Null(Shown);

        var next = Data.PlayerLevelCurve[3].Xp - Me.GetXp();
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Earn("xp", next);
        Celebrate();
        Close();
        Driver.Until(() => SceneManager.Instance is { CurrentScene: Scene.MainMenu, ProcessingPendingSceneRecords: false }, "the main menu");
        Assert.Equal(3, Me.Stats!.Level);
        Assert.DoesNotContain(ModalManager.Instance.ModalStack, record => record.Model is PlayerRankUpModel);
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(70, false)]
    public void A_new_rank_fills_the_stamina_up_to_its_new_maximum_and_takes_none(int before, bool isRestored)
    {
        Game.Change(player => player.Profile.Currencies!["stamina"].Amount = before);
        Open(new HeroBookSceneModel());
        Earn("xp", Data.PlayerLevelCurve[2].Xp);
        var texts = Celebrate();
        Assert.Equal(Math.Max(before, Data.PlayerLevelCurve[2].MaxStamina), Game.AmountOf("stamina"));
        Assert.Equal(isRestored, texts.Contains("Max Stamina Restored!"));
    }

    [Fact]
    public void Rewards_of_a_new_rank_are_shown_by_name()
    {
        var ((heroId, hero), (catalystId, catalyst)) = (Data.Heroes.First(), Data.Catalysts.First());
        Game.Server.Change(state => state.Rules.RankRewards[1] = [new(heroId, LootItemType.Hero, 3), new(catalystId, LootItemType.Catalyst, 2)]);
        Open(new HeroBookSceneModel());
        Earn("xp", Data.PlayerLevelCurve[1].Xp);
        var texts = Celebrate();
        Assert.Contains($"{hero.Display}", texts);
        Assert.Contains($"{catalyst.Display} x2", texts);
    }

    [Fact]
    public void The_celebration_lists_new_limits_one_after_the_other()
    {
        Game.Change(static player => player.Stats.Level = 2);
        Earn("xp", Data.PlayerLevelCurve[3].Xp);
        Open(new HeroBookSceneModel());
        Driver.Until(static () => ModalManager.Instance.ModalController is PlayerRankUpController { Window.Opacity: 1 }, "the celebration");
        var celebration = (PlayerRankUpController)ModalManager.Instance.ModalController!;
        Assert.Equal("3", celebration.RankBadgeNumber.Text);
        Driver.Until(() => Shows($"Rank {Data.PlayerLevelCurve[3].Display} Achieved!"), "the new rank");
        Assert.Equal("4", celebration.RankBadgeNumber.Text);
        Assert.True(Shows("Relics unlocked!"));
        Driver.Until(() => celebration.ContinueGroup.Interactable, "the button");
        Press("CONTINUE");
        Assert.Null(Shown);
    }

    [Fact]
    public void A_covered_celebration_starts_again_and_later_shows_the_same_end()
    {
        Open(new HeroBookSceneModel());
        Earn("xp", Data.PlayerLevelCurve[3].Xp);
        Driver.Until(static () => ModalManager.Instance.ModalController is PlayerRankUpController { Window.Opacity: 1 }, "the celebration");
        Cover();
        Assert.False(((PlayerRankUpModel)Shown!).IsRevealed);
        Celebrate();
        var end = PlaceOfBadge();
        Cover();
        Assert.True(((PlayerRankUpModel)Shown!).IsRevealed);
        Assert.Equal(end, PlaceOfBadge());

        void Cover()
        {
            ModalManager.Instance.PushModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal));
            Settle();
            Close();
        }

        static Vector2 PlaceOfBadge() => ((PlayerRankUpController)ModalManager.Instance.ModalController!).RankBadge.Rect.AnchoredPosition;
    }

    [Fact]
    public void Every_second_rank_opens_something_up_to_the_last()
    {
        var curve = Data.PlayerLevelCurve;
        var presents = Game.Server.Query(static state =>
            state.Rules.RankRewards.Where(static rank => rank.Value.Exists(IsPresent)).Select(static rank => rank.Key).ToHashSet());
        var empty = Enumerable.Range(1, curve.Count - 1).Where(rank => !presents.Contains(rank) && Limits(curve[rank]) == Limits(curve[rank - 1])).ToList();
        Assert.DoesNotContain(empty, rank => rank > 20 && rank % 2 == 1);

        static bool IsPresent(Reward reward) => reward.Type != LootItemType.Currency;
        static (int, int, int, int) Limits(PlayerLevelCurve rank) => (rank.MaxTeams, rank.MaxGroups, rank.MaxRelicsPerTeam, rank.MaxScrollsPerTeam);
    }

    [Fact]
    public void The_VIP_level_up_shows_after_the_last_modal_is_closed()
    {
        Game.Server.Change(state => RankUp(state.Config));
        RankUp(Data);
        Open(new HeroBookSceneModel());
        ModalManager.Instance.PushModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal));
        Settle();
        Earn("gold", 1_000_000);
        Assert.IsType<SamplePlaceModel>(Shown);
        Close();
        Driver.Until(() => Shown is VipInfoModalModel, "the news");
        Settle();
        Assert.Equal(1, Me.Stats!.VipLevel);
        Assert.True(Driver.Shows("The house applauds. You have reached level 2 in the Royal Box."));
        Close();
        Assert.Null(Shown);

        static void RankUp(Data data)
        {
            data.VipSettings.VipXpCurrencyId = "gold";
            data.VipLevelCurve = [new() { Level = 1 }, new() { Level = 2, Xp = 1_000_000 }];
        }
    }
}
