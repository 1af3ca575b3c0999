using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class TemplateCardTests : ScreenTest
{
    private readonly SceneObject _place;

    public TemplateCardTests()
    {
        Open(new ActivityMapModel());
        _place = new SceneObject("place", SceneManager.Instance.SceneController!.SceneObject, layout: true);
    }

    [Theory]
    [InlineData("hero/r1_fire_seer/5:2", typeof(HeroCard))]
    [InlineData("relic/star_lantern/3", typeof(RelicCard))]
    [InlineData("currency/gold/1500", typeof(CurrencyCard))]
    [InlineData("gift/bouquet/2/extra", typeof(GiftCard))]
    [InlineData("parcel/one/1", null)]
    [InlineData("", null)]
    public void One_symbol_shows_any_card_in_place_of_the_former_one(string id, Type? card)
    {
        var element = _place.Add(new TemplateAssetGenericCard { GenericCardId = "currency/gem/1" });
        element.Setup(null, new LiteralTemplateSource(), element);
        element.GenericCardId = id;
        element.Setup(null, new LiteralTemplateSource(), element);
        World.Run();
        Assert.Equal(card, _place.Children.SingleOrDefault()?.GetBelow<ItemCard>()?.GetType());
        if (card == typeof(HeroCard))
            Assert.Equal((4, 2), (_place.NeedBelow<HeroCard>().LastConfiguredHero!.Level, _place.NeedBelow<HeroCard>().LastConfiguredHero!.AwakeningLevel));
    }

    [Fact]
    public void A_tap_opens_the_item_although_the_card_led_nowhere_on_the_screen_before()
    {
        ChromeManager.Instance.Cards.PurgeObjectPools();
        var card = ChromeManager.Instance.Cards.MakeCard<RelicCard>(track: true);
        card.Button.Enabled = false;
        card.Destroy();
        _place.Rect.SetInsetAndSize(100, 200, 78, 100);
        var element = _place.Add(new TemplateAssetGenericCard { GenericCardId = "relic/star_lantern/3", Tappable = true });
        element.Setup(null, new LiteralTemplateSource(), element);
        Settle();
        Assert.Same(card, _place.GetBelow<RelicCard>());
        World.Tap(card.Object);
        Settle();
        Assert.Equal(Scene.RelicDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void A_text_about_a_loot_box_is_empty_without_one_and_leaves_its_visibility_to_conditions()
    {
        var label = _place.Add(new Label { Text = "{lootbox.group.total} in all" });
        var text = _place.Add(new BoxGroupText { BoxGroupIdPair = "nowhere, cabinet_main" });
        text.Setup(null, new LiteralTemplateSource(), text);
        Assert.Equal("", label.Text);
        _place.Active = false;
        text.BoxGroupIdPair = "cabinet_1, cabinet_main";
        text.Setup(null, new LiteralTemplateSource(), text);
        Assert.Equal(($"{Me.LootBoxes!["cabinet_1"].Total("cabinet_main")} in all", false), (label.Text, _place.Active));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("nowhere, cabinet_main", true)]
    public void The_picture_of_a_loot_box_is_hidden_only_if_no_group_is_named(string pair, bool isShown)
    {
        _place.Add(new Image());
        var picture = _place.Add(new BoxGroupAsyncImage { BoxGroupIdPair = pair });
        picture.Setup(null, new LiteralTemplateSource(), picture);
        Assert.Equal(isShown, _place.Active);
    }

    [Theory]
    [InlineData("0", true)]
    [InlineData("1", false)]
    [InlineData("1.5", true)]
    public void Conditions_on_loot_boxes_compare_with_whole_numbers_and_otherwise_with_0(string number, bool isShown)
    {
        Me.LootBoxes!["cabinet_1"].Progress!["cabinet_main"].Used = 0;
        var condition = _place.Add(new BoxGroupVisibility
        {
            BoxGroupIdPair = "cabinet_1, cabinet_main", LeftValue = BoxGroupVisibility.ValueSource.Used, RightValue = number,
        });
        condition.Setup(null, new LiteralTemplateSource(), condition);
        Assert.Equal(isShown, _place.Active);
    }

    [Fact]
    public void The_power_of_defenders_shows_even_if_its_format_is_invalid()
    {
        var label = _place.Add(new Label());
        var view = _place.Add(new DefenderTeamInfoView { PowerTexts = [label], CustomPowerFormatString = "{0" });
        var team = new Profile.DefenderTeamInfo([Me.Heroes!.Keys.First()], []);
        team.Setup(Me);
        view.Setup(team, null, []);
        Assert.StartsWith("PWR ", label.Text);
    }

    [Fact]
    public void A_text_about_an_ingredient_keeps_the_tint_of_its_scrim()
    {
        var recipe = Data.CraftingRecipes["make_thread_gold"];
        var item = CraftingRecipeItemElement.Item.Of(recipe, recipe.GetSatisfaction(Data, Me), CraftingRecipeItemElement.Type.Ingredient, 0)!;
        var label = _place.Add(new Label { Text = "{missing} missing" });
        _place.Add(new CraftingRecipeItemScrim { ScrimMode = CraftingRecipeItemScrim.Mode.NotSatisfied });
        _place.Add(new CraftingRecipeItemText());
        foreach (var isSatisfied in new[] { true, false })
            foreach (var element in _place.GetAllBelow<CraftingRecipeItemElement>())
                element.Setup(null, item with { Satisfied = isSatisfied }, new LiteralTemplateSource(), element);
        Assert.NotEqual(Color.White, label.Color);
    }

    [Fact]
    public void A_text_keeps_a_balance_and_works_with_it()
    {
        var label = _place.Add(new Label { Text = "{amount:N0}, {left,6} left" });
        _place.Add(new TemplateAssetCurrencyTextMath
        {
            Symbol = "left",
            CurrencyId = "gold",
            Number = "5000",
            Operation = TemplateAssetCurrencyTextMath.MathOp.NumSubCurr
        });
        var text = _place.Add(new TemplateAssetCurrencyText { CurrencyId = "gold" });
        text.Setup(null, new LiteralTemplateSource(), text);
        Me.Currencies!["gold"].Amount = 1200;
        World.Run();
        Assert.Equal("1,200,   3800 left", label.Text);
        Me.Currencies["gold"].Amount = 1300;
        World.Run();
        Assert.Equal("1,300,   3700 left", label.Text);
    }

    [Fact]
    public void A_balance_hides_its_placeholders_until_it_is_known()
    {
        var label = _place.Add(new Label { Text = "{amount:N0}" });
        var text = _place.Add(new TemplateAssetCurrencyText { CurrencyId = "gold" });
        Assert.Equal("", label.Text);
        text.Setup(null, new LiteralTemplateSource(), text);
        World.Run();
        Assert.Equal(Util.Format("{0:N0}", Me.Currencies!["gold"].Amount), label.Text);
    }

    /// <summary>The rows of lists are copies of one that is never set up.</summary>
    [Fact]
    public void Copies_of_a_hidden_balance_show_theirs()
    {
        _place.Add(new Label { Text = "{amount:N0}" });
        _place.Add(new TemplateAssetCurrencyText { CurrencyId = "gold" });
        var text = _place.Copy(_place.Parent!).Need<TemplateAssetCurrencyText>();
        text.Setup(null, new LiteralTemplateSource(), text);
        World.Run();
        Assert.Equal(Util.Format("{0:N0}", Me.Currencies!["gold"].Amount), text.Object.Need<Label>().Text);
    }

    [Fact]
    public void A_balance_that_recharges_alternates_with_the_time_even_after_it_was_hidden()
    {
        var stamina = Me.Currencies!["stamina"];
        (stamina.Amount, stamina.RechargeRate, stamina.LastRecharge) = (10, 600_000, DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC()));
        var label = _place.Add(new Label { Text = "{amount}/{max}" });
        var text = _place.Add(new TemplateAssetCurrencyText { CurrencyId = "stamina" });
        text.Setup(null, new LiteralTemplateSource(), text);
        var untilTimer = Data.Settings.StaminaRechargeValueSeconds + 1;
        Driver.Pass(untilTimer);
        Assert.Equal((0, "9:5"), (label.Color.A, _place.Children.Single().Need<Label>().Text[..3]));
        _place.Active = false;
        _place.Active = true;
        Driver.Pass(0.1);
        Assert.Equal((1, $"10/{stamina.Max}"), (label.Color.A, label.Text));
        Driver.Pass(untilTimer);
        Assert.Equal(0, label.Color.A);
    }
}
