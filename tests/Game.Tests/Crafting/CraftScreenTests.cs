using QV.Config;
using QV.Content;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class CraftScreenTests : ScreenTest
{
    private static long Of(string catalyst) => Me.Catalysts!.GetValueOrDefault(catalyst);

    private static SceneObject Below => SceneManager.Instance.SceneController!.SceneObject;

    /// <summary>Each recipe needs two pots of glue, so there is enough for one of them.</summary>
    [Fact]
    public void Craft_all_makes_what_there_is_enough_for()
    {
        Have(new("thread_silk", LootItemType.Catalyst, 10), new("glass_clear", LootItemType.Catalyst, 10), new("glue_pot", LootItemType.Catalyst, 2));
        OpenWorkshop();
        Press("CRAFT ALL");
        Assert.True(Shows("WELL MADE!"));
        Press("BRAVO");
        Assert.Equal((1, 0, 5, 10, 0), (Of("thread_gold"), Of("glass_opal"), Of("thread_silk"), Of("glass_clear"), Of("glue_pot")));
        Assert.True(AllButton.Disabled);
    }

    [Fact]
    public void A_refused_craft_all_explains_itself_and_takes_nothing()
    {
        Have(new("thread_silk", LootItemType.Catalyst, 5), new("glue_pot", LootItemType.Catalyst, 2));
        OpenWorkshop();
        Game.Server.Faults.Inject(Protocol.ErrorReason.RequestSpecific, "forge/craftall");
        Press("CRAFT ALL");
        Assert.True(Shows("RECIPE CHANGED"));
        Press("OK");
        Assert.Equal((5, 2), (Of("thread_silk"), Of("glue_pot")));
        Press("CRAFT ALL");
        Assert.Equal(1, Of("thread_gold"));
    }

    [Fact]
    public void A_craft_without_a_result_window_still_announces_quests_at_once()
    {
        World.Service<Features>().SignedIn();
        Have(new("thread_silk", LootItemType.Catalyst, 5), new("glue_pot", LootItemType.Catalyst, 2));
        Data.CraftingRecipes["make_thread_gold"].Popup = CraftingRecipePopup.NoPopup;
        Open(new CatalystDetailsModel("thread_gold", 3));
        World.Service<AutomaticModals>().Muted.Remove(ModalOrder.QuestNews);
        // The client learns of it with the response.
        Game.Server.Change(state => state.Find(Me.BasicInfo!.GamerId)!.Quests["first_light"].Progress = 1);
        Press("CRAFT");
        Assert.True(Shows("QUEST COMPLETE"));
    }

    [Fact]
    public void A_crafted_skin_that_the_player_has_is_only_shown_as_it_turns_to_dust()
    {
        var skin = Data.Skins.Keys.First();
        Have(new(skin, LootItemType.Skin, 1), new("thread_silk", LootItemType.Catalyst, 5), new("glue_pot", LootItemType.Catalyst, 2));
        Revise(Data);
        Game.Server.Change(state => Revise(state.Config));
        Open(new CatalystDetailsModel("thread_gold", 3));
        Press("CRAFT");
        Assert.IsType<AutoDustModalController>(ModalManager.Instance.ModalController);
        ModalManager.Instance.PopModal();
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);

        void Revise(Data data)
        {
            var recipe = data.CraftingRecipes["make_thread_gold"];
            (recipe.HighlightedTypes[0], recipe.HighlightedIds[0]) = (LootItemType.Skin, skin);
        }
    }

    /// <summary>Orders are crafted once, one after another. Relics are kept even if there is no room for them.</summary>
    [Fact]
    public void Orders_follow_one_another_and_their_relic_fits_into_full_storage()
    {
        Game.Change(player => (player.Stats.Level, player.Profile.CompletedCraftingRecipeIds) = (9, ["order_cord"]));
        Have([.. Enumerable.Repeat(new Reward("paper_boat", LootItemType.Relic, 0), Data.Settings.MaxRelics), new("thread_gold", LootItemType.Catalyst, 2),
            new("glass_opal", LootItemType.Catalyst, 1)]);
        Open(new MainMenuSceneModel());
        Assert.True(Shows("Spectacles for the Prompter") && !Shows("All there!"));

        Have(new("glue_pot", LootItemType.Catalyst, 3), new("glass_clear", LootItemType.Catalyst, 4), new("gold", LootItemType.Currency, 4_000));
        CraftFromMessage();
        Assert.Equal(3, Me.Scrolls!["scroll_crown"]);
        CraftFromMessage();
        Assert.Equal(Data.Settings.MaxRelics + 1, Me.Relics!.Count);
        Open(new GearListSceneModel());
        Open(new MainMenuSceneModel());
        Assert.True(Shows("A Friend in the Wings"));
        Game.Change(player => player.Profile.CompletedCraftingRecipeIds!.Add("order_companion"));
        Open(new GearListSceneModel());
        Open(new MainMenuSceneModel());
        Assert.False(Shows("For the prop master"));

        void CraftFromMessage()
        {
            // The transport of the game does this after each change.
            SceneManager.Instance.SceneController!.RefreshProfileViews();
            Settle();
            Assert.True(Shows("All there!"));
            Press("CRAFT");
            Press("BRAVO");
            Assert.False(ModalManager.Instance.ModalIsActive);
        }
    }

    [Fact]
    public void A_message_about_an_order_appears_once()
    {
        Game.Change(player => player.Stats.Level = 9);
        Have(new Reward("thread_silk", LootItemType.Catalyst, 4));
        Open(new MainMenuSceneModel());
        Driver.Until(() => Shows("All there!"), "the message");
        ModalManager.Instance.PopModal();
        Settle();
        Open(new GearListSceneModel());
        Open(new MainMenuSceneModel());
        Assert.True(Shows("A Cord for the Curtain") && !Shows("All there!"));
    }

    [Fact]
    public void The_letter_about_the_first_order_opens_it_also_while_something_is_missing()
    {
        Game.Change(static player => player.Stats.Level = 3);
        Open(new MessageCenterSceneModel());
        Press("OPEN");
        // The home page would show it too, but far below.
        Assert.IsType<PopupMessageModalModel>(ModalManager.Instance.ModalController?.SceneModel);
        Assert.True(Shows("A Cord for the Curtain") && Shows("0/4"));
    }

    [Fact]
    public void Large_cordials_are_filled_one_after_another_without_a_message()
    {
        Have(new Reward("potion_fire", LootItemType.Currency, 25));
        Open(NavigationUtil.Need("DownloadableScene/workshop"));
        for (var i = 0; i < 2; i++)
        {
            Press("CRAFT");
            Assert.False(ModalManager.Instance.ModalIsActive);
        }
        Assert.Equal((5, 2), (Game.AmountOf("potion_fire"), Game.AmountOf("potion_fire_large")));
    }

    [Theory]
    [InlineData("Star Lantern", false)]
    [InlineData("Jack-in-the-Box", true)]
    public void Relics_in_a_recipe_are_shown_as_their_cards(string name, bool isResult)
    {
        Have(new Reward("star_lantern", LootItemType.Relic, 3));
        Open(new RelicDetailsSceneModel { Relics = [.. Me.Relics!.Values] });
        var items = Below.GetAllBelow<CraftingRecipeItemPopup>();
        var item = items[isResult ? ^1 : 0].Object;
        ScrollTo(item);
        World.Tap(item);
        Settle();
        Assert.True(ModalManager.Instance.ModalController!.SceneObject.GetBelow<RelicCard>().IsAlive());
        Assert.True(Shows(name) && Shows("DETAILS"));
    }

    [Fact]
    public void A_rebuilt_relic_keeps_its_level_and_a_by_product_has_its_own_amount()
    {
        Have(new Reward("star_lantern", LootItemType.Relic, 3));
        var recipe = Data.CraftingRecipes["rebuild_star_lantern"];
        recipe.HighlightedTypes.Add(LootItemType.Currency);
        recipe.HighlightedIds.Add(Currencies.Gold);
        recipe.HighlightedAmounts.Add(500);
        var satisfaction = recipe.GetSatisfaction(Data, Me);
        long AmountOf(int index) => CraftingRecipeItemElement.Item.Of(recipe, satisfaction, CraftingRecipeItemElement.Type.Highlighted, index)!.ItemAmount;
        Assert.Equal((4, 500), (AmountOf(0), AmountOf(1)));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2, false)]
    public void Only_ingredients_with_a_page_lead_to_it(int index, bool hasPage)
    {
        Open(new CatalystDetailsModel("glass_opal"));
        World.Tap(Below.GetAllBelow<CraftingRecipeItemPopup>()[index].Object);
        Settle();
        Assert.True(Shows(hasPage ? "Clear Glass" : "Gold"));
        Assert.Equal(hasPage, Shows("FIND MORE"));
    }

    private static DarkenButton AllButton => Below.NeedBelow<CraftingRecipeListCraftButton>(inactiveToo: true).Object.Need<DarkenButton>();

    private void OpenWorkshop()
    {
        Open(new CatalystDetailsModel("glue_pot"));
        ScrollTo(AllButton.Object);
    }

    /// <summary>Scrolls down until an object is in view.</summary>
    private void ScrollTo(SceneObject target)
    {
        const float Step = 0.01f;
        for (var position = 1f; position > 0 && !IsInView(); position -= Step)
        {
            SceneManager.Instance.SceneController!.ScrollToVerticalPosition(position, animate: false);
            Driver.Pass(Step);
        }
        Assert.True(IsInView());

        bool IsInView() => World.Pointer.PlaceOf(target) is { X: > 0 } place && place.Y > World.Screen.Height * 0.1f && place.Y < World.Screen.Height * 0.75f;
    }

    private void Have(params Reward[] rewards) => Game.Change(player => player.Grant(rewards));
}
