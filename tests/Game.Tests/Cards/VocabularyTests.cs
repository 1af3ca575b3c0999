using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Elements with which authors make screens. The game's own screens don't use them.</summary>
public sealed class VocabularyTests : ScreenTest
{
    private const string Hero = "r2_fire_warden", Skin = "r2_fire_warden_meadow", Other = "r1_dark_moth";

    private readonly AssetLoader _loader = new();
    private readonly TemplateAssetView _view;

    public VocabularyTests()
    {
        Open(new ActivityMapModel());
        var place = new SceneObject("view", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        place.Rect.SetInsetAndSize(0, 150, 300, 400);
        _view = place.Add<TemplateAssetView>();
    }

    private SceneObject Part(params Component[] components) => PartOf(_view.Object, components);

    private static SceneObject PartOf(SceneObject parent, params Component[] components)
    {
        var part = new SceneObject("part", parent);
        foreach (var component in components) part.Add(component);
        return part;
    }

    /// <param name="words">In the form "hero=r1_dark_moth; level=5".</param>
    private void Setup(string words)
    {
        Data.Templates["words"] = [.. words.Split("; ").Select(word => word.Split('=')).Select(word => new TemplateReplacement(word[0], word[1]))];
        _view.Setup(_loader, ["words"]);
        Driver.Pass(1);
    }

    private void Load(params (TemplateSymbolType Type, string Id)[] needs)
    {
        TemplateUtilities.PrefetchAssets(_loader, needs.Select(need => new TemplatePrefetch(need.Type, need.Id)));
        _view.StartRoutine(_loader.WaitForLoad());
        Driver.Until(() => _loader.Done, "the assets");
    }

    [Fact]
    public void Cards_keep_their_item_when_the_symbols_are_empty()
    {
        SceneObject[] cards =
        [
            Part(new TemplateAssetCatalystCard { CatalystId = "{catalyst}", Amount = "{amount}" }),
            Part(new TemplateAssetCrateCard { CrateId = "{crate}", Amount = "{amount}" }),
            Part(new TemplateAssetCurrencyCard { CurrencyId = "{currency}", Amount = "{amount}" }),
            Part(new TemplateAssetGiftCard { GiftId = "{gift}", Amount = "{amount}" }),
            Part(new TemplateAssetScrollCard { ScrollId = "{scroll}", Amount = "{amount}" }),
            Part(new TemplateAssetRelicCard { RelicId = "{relic}", Level = "{amount}" }),
        ];
        static bool ShowsAmount(SceneObject card) => card.GetAllBelow<Label>().Exists(label => label.Text.StartsWith('7'));
        string Shown() => string.Join(", ", cards.Select(card =>
            $"{card.Children.SingleOrDefault()?.Get<ItemCard>()?.GetType().Name}{(ShowsAmount(card) ? " 7" : "")}"));

        const string Nothing = "catalyst=; crate=; currency=; gift=; scroll=; relic=; amount=";
        Setup(Nothing);
        Assert.Equal(", , , , , RelicCard", Shown());
        const string All = "CatalystCard 7, CrateCard 7, CurrencyCard 7, GiftCard 7, ScrollCard 7, RelicCard 7";
        Setup("catalyst=shard_r2_fire_warden_rose; crate=prop_crate; currency=gold; gift=bouquet; scroll=scroll_fire; relic=star_lantern; amount=7");
        Assert.Equal(All, Shown());
        Setup(Nothing);
        Assert.Equal(All, Shown());
    }

    [Fact]
    public void Heroes_are_shown_with_elements_of_the_template()
    {
        var card = Part(new TemplateAssetHeroWithSkinCard { HeroId = "{hero}", Level = "{level}", AwakeningLevel = "{stars}", SkinId = "{skin}" });
        var view = Part(new TemplateAssetHeroWithSkinView { HeroId = "{hero}", Level = "{level}", SkinId = "{skin}", ScrimColor = new(0.5f, 0.5f, 0.5f) });
        var face = PartOf(view, new Image(), new AsyncImage(), new HeroCardPortrait()).Need<Image>();
        var skill = PartOf(view, new Image(), new AsyncImage(), new HeroCardSkillDefender()).Need<Image>();
        var mark = PartOf(view, new HeroCardSkinVisibility());
        var name = PartOf(view, new Label { Text = "{name} {clvl}" }, new HeroCardTextAffinityColor()).Need<Label>();
        var skinView = Part(new TemplateAssetSkinView { SkinId = "{skin}" });
        var frame = PartOf(skinView, new Image(), new AsyncImage(), new SkinCardSmallFrame()).Need<Image>();

        Setup($"hero={Hero}; level=5; stars=2; skin={Skin}");
        var hero = card.NeedBelow<HeroCard>().LastConfiguredHero!;
        Assert.Equal((4, 2, Skin), (hero.Level, hero.AwakeningLevel, hero.Skin));
        Assert.Equal((true, "Meadow Wick 5"), (mark.Active, name.Text));
        Assert.Equal((0.5f, true, true), (face.Color.R, skill.Picture is not null, frame.Picture is not null));
        var dressed = face.Picture;
        Setup($"hero={Hero}; level=5; stars=2; skin={Skin}");
        Assert.Same(hero, card.NeedBelow<HeroCard>().LastConfiguredHero);

        Setup($"hero={Hero}; level=; stars=; skin=");
        Assert.Equal((false, "Tansy Wick 1"), (mark.Active, name.Text));
        Assert.NotSame(dressed, face.Picture);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void Figures_follow_the_symbol_even_if_they_were_hidden_meanwhile()
    {
        Load((TemplateSymbolType.HeroSkeletonAndAmbientFX, Hero), (TemplateSymbolType.HeroSkeletonAndAmbientFX, Other));
        SceneObject[] parts =
        [
            Part(new Figure(), new TemplateAssetHeroSkeleton { HeroId = "{hero}" }),
            Part(new Figure(), new TemplateAssetHeroSkeletonAndAmbientFX { HeroId = "{hero}" }),
            Part(new Figure(), new TemplateAssetAsyncHeroSkeleton { HeroId = "{hero}" }),
            Part(new Figure(), new TemplateAssetAsyncHeroSkeletonAndAmbientFX { HeroId = "{hero}" }),
        ];
        Setup($"hero={Hero}");
        var first = parts[0].Need<Figure>().Data;
        Assert.All(parts, part => Assert.Same(first, part.Need<Figure>().Data));
        parts[1].Active = parts[2].Active = false;
        Setup($"hero={Other}");
        parts[1].Active = parts[2].Active = true;
        Driver.Pass(1);
        Assert.All(parts, part => Assert.Same(parts[0].Need<Figure>().Data, part.Need<Figure>().Data));
        Assert.NotSame(first, parts[0].Need<Figure>().Data);
        Assert.Equal([0, 1, 0, 1], parts.Select(part => part.Children.Count(effect => effect.IsAlive())));

        Data.HeroAssets[Hero].AmbientFxAssetPath = "";
        Setup($"hero={Hero}");
        Assert.All(parts, part => Assert.Equal((first, 0), (part.Need<Figure>().Data, part.Children.Count(effect => effect.IsAlive()))));
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_view_that_returns_to_its_pool_forgets_its_hero()
    {
        var template = Part(new TemplateAssetView());
        var hero = PartOf(template, new TemplateAssetHeroView { HeroId = Hero });
        PartOf(hero, new Image(), new AsyncImage(), new HeroCardPortrait());
        PartOf(hero, new HeroCardLeaderBadge()).Active = false;
        var pool = new ObjectPool(template, 1, _view.Object, addPoolableComponent: true);
        var view = pool.SpawnObject();
        view.Need<TemplateAssetView>().Setup(null, []);
        Driver.Pass(1);
        var (face, badge) = (view.NeedBelow<HeroCardPortrait>().Object.Need<Image>(), view.NeedBelow<HeroCardLeaderBadge>(inactiveToo: true).Object);
        Assert.NotNull(face.Picture);
        badge.Active = true;
        pool.PoolObject(view);
        Assert.Equal((true, false), (face.Picture is null, badge.Active));
    }

    [Fact]
    public void A_part_that_was_moved_to_an_anchor_is_still_updated_and_removed_by_its_view()
    {
        var shelf = new SceneObject("shelf", _view.Object.Parent!, layout: true);
        shelf.Add<SceneSectionAnchor>();
        Data.Assets["row"] = new() { AssetId = "row", AssetPath = "templates/samples/parcel" };
        Data.TemplatePrefabs["row"] = new("row", ["row"]) { TemplatePrefabId = "row" };
        Data.Templates["row"] = [.. new[] { "picture", "amount", "name", "price" }.Select(word => new TemplateReplacement(word, ""))];
        Load((TemplateSymbolType.TemplatePrefab, "row"));
        During("fair", begins: 5, ends: 100);

        var part = Part(new TemplateAssetSceneAnchor { Anchor = "ActivityMap.shelf" });
        var text = PartOf(part, new Label { Text = "{text}" }, new TemplateAssetText()).Need<Label>();
        var fair = PartOf(part, new TemplateAssetEventVisibility { EventIds = "fair", EventPhases = "Main" });
        var list = PartOf(part, new TemplateAssetSubviewList { TemplatePrefabList = "<row,row>" });
        Setup("text=one");
        Setup("text=two");
        Assert.Equal((shelf, "two", false, 2), (part.Parent, text.Text, fair.Active, list.GetAllBelow<TemplateAssetView>().Count));
        Driver.Pass(5);
        Assert.True(fair.Active);
        _view.Object.Destroy();
        Driver.Pass(0.1);
        Assert.False(part.IsAlive());
    }

    [Fact]
    public void Gear_is_shown_with_elements_of_the_template()
    {
        var card = Part(new RelicCard());
        var effects = PartOf(card, new RelicCardEffects());
        for (var i = 0; i < 3; i++) PartOf(effects, new Image(), new AsyncImage());
        var (relic, noGambit) = (PartOf(card, new RelicCardEquipType()), PartOf(card, new RelicCardEquipType { EquipType = EquipType.Gambit, Invert = true }));
        var skill = PartOf(card, new Image(), new AsyncImage(), new RelicCardSkill()).Need<Image>();
        var target = PartOf(card, new Image(), new AsyncImage(), new RelicCardTarget()).Need<Image>();
        string Show(string? id)
        {
            card.Need<RelicCard>().Setup(id is null ? null : Profile.Relic.TempRelic(Data, id, 0, 0), _view, showScrim: false);
            Driver.Pass(1);
            return $"{effects.Children.Count(icon => icon.Active)} {relic.Active} {noGambit.Active} {skill.Picture is not null} {target.Picture is not null}";
        }

        Assert.Equal("1 True True False True", Show("star_lantern"));
        Assert.Equal("1 False False True True", Show("loaded_die"));
        Assert.Equal("0 False False False False", Show(null));
    }

    [Fact]
    public void Prices_follow_their_symbol_and_a_sold_out_offer_has_none()
    {
        var product = PartOf(_view.Object, new Label { Text = "{product}" }, new IAPPriceText()).Need<Label>();
        var offer = PartOf(_view.Object, new Label { Text = "for gold" }, new IAPCardOfferPriceText { CardOfferId = "{offer}" }).Need<Label>();
        Setup("product=gems_20; offer=glasses");
        Assert.Equal(("€0.99", "for gold"), (product.Text, offer.Text));
        Setup("product=gems_500; offer=honey_costume");
        Assert.Equal(("€19.99", "€1.99"), (product.Text, offer.Text));
        (Me.CardOffersPurchased ??= [])["honey_costume"] = 1;
        Setup("product=; offer=honey_costume");
        Assert.Equal(("", "Loading..."), (product.Text, offer.Text));
    }

    [Fact]
    public void A_mission_without_a_ticket_has_no_card_for_one_and_a_broken_element_does_not_stop_the_others()
    {
        var node = Part(new MissionNodeView { MissionId = "interval_kitchen_1" });
        var card = PartOf(node, new MissionNodeCurrencyCard { CostCurrency = Mission.CostCurrency.RaidTicket });
        var small = PartOf(node, new MissionNodeCurrencyCardSmall { CostCurrency = Mission.CostCurrency.RaidTicket });
        PartOf(node, new MissionNodeText());
        var name = PartOf(node, new Label { Text = "{name}" }, new MissionNodeText()).Need<Label>();
        Setup("a=b");
        Assert.Equal((0, 0, $"{Data.Missions["interval_kitchen_1"].Display}"), (card.Children.Count, small.Children.Count, name.Text));
        Assert.Contains("MissionNodeText", Assert.Single(Game.Errors()));
    }

    [Fact]
    public void A_bar_moves_a_slider_and_one_without_any_fails_only_once()
    {
        var slider = Part(new TemplateAssetCurrencyBar { CurrencyId = "gold", MaxValue = "{max}" });
        var knob = new SceneObject("knob", slider);
        slider.Add(new Slider { Knob = knob.Rect });
        Part(new TemplateAssetCurrencyBar { CurrencyId = "gold", MaxValue = "1" });
        Setup($"max={2 * Me.Currencies!["gold"].Amount}");
        Assert.Equal(0.5f, slider.Need<Slider>().Value, 0.01f);
        Assert.Contains("TemplateAssetCurrencyBar", Assert.Single(Game.Errors()));
    }

    [Theory]
    [InlineData("r1_fire_seer", "affinity_fire")]
    [InlineData("r1_dark_moth", "affinity_dark")]
    [InlineData("r4_dark_herald", "affinity_health")]
    public void Stars_look_like_the_rarity_of_the_hero_or_else_like_its_affinity(string heroId, string picture)
    {
        Picture Icon(string name) => World.Service<Assets>().Get<Picture>($"pictures/icons/{name}");
        var hero = Part(new TemplateAssetHeroView { HeroId = heroId });
        var row = PartOf(hero);
        var spacer = PartOf(row);
        var star = PartOf(row, new Image());
        var (lit, super) = (PartOf(star, new Image()).Need<Image>(), PartOf(star, new Image()).Need<Image>());
        star.Add(new HeroCardRarityStar
        {
            StarImage = lit, SuperStarImage = super, DefaultTexture = Icon("gem"),
            RarityOverrides = [new() { MinRarity = 4, Texture = Icon("affinity_health") }],
            AffinityOverrides =
            [
                new()
                {
                    FireTexture = Icon("affinity_fire"), EarthTexture = Icon("affinity_earth"), WaterTexture = Icon("affinity_water"),
                    LightTexture = Icon("affinity_light"), DarkTexture = Icon("affinity_dark"),
                },
            ],
        });
        row.Add(new HeroCardRarity { Spacer = spacer });
        Setup("a=b");
        Assert.Equal((true, true, Icon(picture)), (spacer.Active, lit.Enabled, star.Need<Image>().Picture));
    }

    [Fact]
    public void A_star_of_several_images_is_tinted_and_hidden_as_one()
    {
        var row = Part();
        var stars = Enumerable.Range(0, 3).Select(_ => PartOf(row, new Image())).ToList();
        var outlines = stars.ConvertAll(star => PartOf(star, new Image()).Need<Image>());
        foreach (var star in stars) star.Add<CardRarityImageGroup>();
        new CardRarity(row).UpdateWithRarityVisibleRange(2, new(0.5f, 0.5f, 0.5f), minVisible: 0, maxVisible: 1);
        Assert.Equal([0.5f, 0.5f], new[] { stars[0].Need<Image>(), outlines[0] }.Select(image => image.Color.R));
        Assert.Equal([0f, 0f], new[] { stars[1].Need<Image>(), outlines[1] }.Select(image => image.Color.A));
        Assert.False(stars[2].Active);
    }

    [Fact]
    public void Texts_about_a_record_can_name_the_terms_of_its_formulas()
    {
        var skill = new Skill { SkillEffects = [QV.Content.Shorthand.Effect("Damage(ATK * 2.5)")] };
        var values = TemplateDictionaryBuilder.BuildDictionary(Data, skill);
        Assert.Equal(2.5, values["skillEffects[0].value.constant"]);
    }

    [Fact]
    public void A_war_team_keeps_the_heroes_that_the_player_still_has()
    {
        var own = Me.Heroes!.Values.First();
        var team = new Profile.GuildWarTeamInfo { DefensiveTeamHeroIds = ["empty", own.HeroId, "sold"] };
        team.Setup(Me);
        Assert.Equal([own, null, null, null, null], team.AsProfileHeroList);
        Assert.Equal((true, false, own.DefensivePower([])), (team.IsHeroEquipped(own), team.IsHeroEquipped(own.Clone()), team.PowerLevel));
    }
}
