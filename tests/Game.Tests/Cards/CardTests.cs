using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class CardTests : ScreenTest
{
    private static ChromeCardManager Cards => ChromeManager.Instance.Cards;

    public CardTests() => Open(new ActivityMapModel());

    [Theory]
    [InlineData(2, 1, "Cinder Poll, 3 / 50, +1, +100% bonus damage against earth heroes")]
    [InlineData(49, 0, "Cinder Poll, Max, , +100% bonus damage against earth heroes")]
    public void A_label_on_a_hero_card_names_what_it_shows(int level, int awakening, string text)
    {
        var label = new SceneObject("label", Cards.Object, layout: true).Add(new Label { Text = "{name}, {lvl}, {awake}, {saff}" });
        var element = label.Object.Add(new HeroCardText());
        var hero = Profile.Hero.TempHero(Data, "r1_fire_seer", 0, level, awakening, null);
        element.Setup(hero, element, new HeroCardTexts(hero, showSkin: true), Color.White);
        Assert.Equal(text, label.Text);

        hero.IsDisplayUnknown = true;
        element.Setup(hero, element, new HeroCardTexts(hero, showSkin: true), Color.White);
        Assert.Equal("", label.Text);
    }

    [Theory]
    [InlineData("", 1, "")]
    [InlineData("Hatbox", 1, "frame Hatbox")]
    [InlineData("Hatbox", 2, "frame Hatbox 2")]
    public void Crates_and_series_of_gifts_hide_the_amount_of_one_and_the_frame_without_a_name(string name, double amount, string parts)
    {
        var display = LocalizedString.CreateString(name);
        var (crate, campaign) = (Cards.CardForCrate(new() { Display = display }, amount), Cards.CardForInboxCampaign(new() { Display = display }, amount));
        Assert.Equal((parts, parts), (Parts<CrateCardFrame>(crate), Parts<InboxCampaignCardFrame>(campaign)));

        static string Parts<T>(ItemCard card) where T : Component => string.Join(' ',
            card.Object.GetAllBelow<Label>(inactiveToo: true).Where(static label => label.Object.Active).Select(static label => label.Text)
                .Prepend(card.Object.NeedBelow<T>(inactiveToo: true).Object.Active ? "frame" : "").Where(static text => text != ""));
    }

    [Theory]
    [InlineData("English")]
    [InlineData("German")]
    [InlineData("French")]
    public void All_texts_on_cards_fit_in_any_language(string language)
    {
        World.Service<StoredSettings>().Set("userLanguageSetting", language);
        Game.SignIn();
        var items = new (LootItemType Type, IEnumerable<string> Ids)[]
        {
            (LootItemType.Hero, Data.Heroes.Keys), (LootItemType.Relic, Data.Relics.Keys), (LootItemType.Catalyst, Data.Catalysts.Keys),
            (LootItemType.Currency, Data.Currencies.Keys), (LootItemType.Gift, Data.Gifts.Keys), (LootItemType.Scroll, Data.Scrolls.Keys),
            (LootItemType.Crate, Data.Crates.Keys), (LootItemType.InboxCampaign, Data.InboxCampaigns.Keys), (LootItemType.Skin, Data.Skins.Keys),
        };
        var screen = new SceneObject("screen", World.PersistentScene.Root, layout: true);
        foreach (var (type, ids) in items)
            foreach (var id in ids) LootUtils.CardForLootItem(type, id, 1)!.Object.SetParent(screen);
        Driver.Pass(0.1);
        Assert.Equal([], screen.GetAllBelow<Label>().Where(static label => !label.FitsText).Select(static label => label.Text).Distinct());
    }

    [Fact]
    public void An_icon_on_a_card_needs_nothing_but_an_image()
    {
        var image = new SceneObject("icon", World.PersistentScene.Root, layout: true).Add<Image>();
        var icon = image.Object.Add<CrateCardImage>();
        icon.Reset();
        icon.Setup(Data.Crates["prop_crate"], image, amount: 1, Color.White);
        Driver.Until(() => image.Picture is not null, "the icon");
    }

    [Fact]
    public void Cards_that_are_destroyed_with_their_screen_leave_the_shared_pool()
    {
        var screen = new SceneObject("screen", Cards.Object, layout: true);
        var card = Cards.MakeCard<RelicCard>(track: true).Object;
        card.SetParent(screen);
        screen.Destroy();
        Driver.Pass(0.1);
        Assert.DoesNotContain(card, Cards.RelicCardObjectPool.AliveObjects);
    }

    /// <summary>A box has its own picture again for heroes whose affinity has none. A part of the stage keeps the last one.</summary>
    [Fact]
    public void The_pictures_of_a_hero_card_follow_its_affinity()
    {
        const string Drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'/>";
        using Picture heroPicture = Picture.FromSvg(Drawing), fire = Picture.FromSvg(Drawing);
        var holder = new SceneObject("box", Cards.Object, layout: true);
        var image = holder.Add(new Image { Picture = heroPicture });
        List<HeroCardElement> elements =
            [holder.Add(new HeroCardStatBox { FireSprite = fire }), holder.Add(new HeroCardAffinitySpriteRenderer { FireSprite = fire })];
        List<Picture?> shown = [];
        foreach (var element in elements)
            foreach (var id in new[] { "r1_fire_seer", "r1_dark_moth" })
            {
                var hero = Profile.Hero.TempHero(Data, id, 0, 0, 0, null);
                element.Setup(hero, element, new HeroCardTexts(hero, showSkin: true), Color.White);
                shown.Add(image.Picture);
            }
        Assert.Equal([fire, heroPicture, fire, fire], shown);
    }

    /// <summary>Heroes of the first cast have the plain frame, and only later ones with few stars show their affinity.</summary>
    [Theory]
    [InlineData("r1_fire_seer", 0)]
    [InlineData("r4_fire_artificer", 1)]
    [InlineData("r4_dark_herald", 2)]
    [InlineData("r4_dark_herald_e2", 3)]
    public void A_frame_depends_on_rarity_then_on_affinity(string id, int shown)
    {
        const string Drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'/>";
        using Picture plain = Picture.FromSvg(Drawing), fire = Picture.FromSvg(Drawing), dark = Picture.FromSvg(Drawing), rare = Picture.FromSvg(Drawing);
        var frame = new SceneObject("frame", Cards.Object, layout: true);
        var image = frame.Add(new Image { Picture = plain });
        var piece = frame.Add(new HeroCardFramePiece
        {
            AffinityOverrides = [new() { CardFrameFamily = CardFrameFamily.Equity, FireTexture = fire, EarthTexture = plain, WaterTexture = plain,
                LightTexture = plain, DarkTexture = dark }],
            RarityOverrides = [new() { MinRarity = 6, Texture = rare }],
        });
        var hero = Profile.Hero.TempHero(Data, id, 0, 0, 0, null);
        piece.Setup(hero, piece, new HeroCardTexts(hero, showSkin: true), Color.White);
        Assert.Same(new[] { plain, fire, dark, rare }[shown], image.Picture);
    }

    [Fact]
    public void The_back_of_a_hero_card_leads_to_the_missions_with_that_hero()
    {
        const string hero = "r1_fire_seer", open = "moonlit_meadow_1", hidden = "moonlit_meadow_2", locked = "thorn_garden_1";
        Data.HeroMissionIdsLookup[hero] = new(hero, [open, hidden, locked]);
        Data.Missions[hidden].DisplayOrder = -1;
        var back = SceneManager.Instance.SceneController!.SceneObject.Make("cards/heroBack").Need<HeroCard>();
        back.Rect.SetInsetAndSize(16, 200, 288, 240);
        // The second set-up must not repeat the rows.
        for (var i = 0; i < 2; i++) back.Setup(Profile.Hero.TempHero(Data, hero, 0, 0, 0, null), back, showScrim: false, showSkin: true);
        Settle();
        Assert.Equal([$"{Data.Missions[open].Display}", $"{Data.Missions[locked].Display}"],
            back.Object.GetAllBelow<GoToMissionButton>().Select(row => row.Title.Text));

        Press($"{Data.Missions[locked].Display}");
        Assert.Equal(Scene.ActivityMap, SceneManager.Instance.CurrentScene);
        Press($"{Data.Missions[open].Display}");
        Assert.NotEqual(Scene.ActivityMap, SceneManager.Instance.CurrentScene);
    }

    [Theory]
    [InlineData("r1_fire_seer", "moonlit_meadow_4", false)]
    [InlineData("r1_dark_moth", "moonlit_meadow_5", true)]
    public void The_back_of_a_hero_card_leads_to_a_won_mission_only_if_it_brings_the_hero_again(string hero, string mission, bool isListed)
    {
        Assert.Contains($"{Data.Missions[mission].Display}", Missions());
        Game.Change(player => (player.Profile.CompletedMissionMoves ??= [])[mission] = 9);
        Assert.Equal(isListed, Missions().Contains($"{Data.Missions[mission].Display}"));

        List<string> Missions()
        {
            var back = SceneManager.Instance.SceneController!.SceneObject.Make("cards/heroBack").Need<HeroCard>();
            back.Setup(Profile.Hero.TempHero(Data, hero, 0, 0, 0, null), back, showScrim: false, showSkin: true);
            return back.Object.GetAllBelow<GoToMissionButton>().ConvertAll(static row => row.Title.Text);
        }
    }

    [Fact]
    public void A_card_that_is_used_again_shows_nothing_of_what_it_showed_before()
    {
        (Data.FrameTypes ??= [])["cornered"] = new("cornered", FrameOptions.Regular) { LeftIcon = Data.Assets.Keys.First() };
        var (plain, cornered) = (Data.Catalysts.Values.First(), Data.Catalysts.Values.Last());
        cornered.FrameTypeId = "cornered";
        var card = Cards.CardForCatalyst(cornered, 5, 10);
        var corner = card.Object.NeedBelow<CatalystCardFrame>(inactiveToo: true).LeftIcon.Object;
        Assert.True(corner.Active);
        card.Mark("In Use");
        card.Destroy();

        card.Setup(plain, card, 3, 0, showScrim: false);
        Assert.False(corner.Active);
        Assert.False(card.Object.NeedBelow<CardMark>(inactiveToo: true).Object.Active);
        Assert.Equal("3", card.GetAmountComponent()!.Object.Need<Label>().Text);
    }

    [Theory]
    [InlineData(3, 3, "***", "")]
    [InlineData(3, 5, "*** ", "   *")]
    [InlineData(6, 6, "******", "")]
    public void A_reward_of_several_rarities_shows_certain_and_possible_stars(int min, int max, string sure, string more)
    {
        var gift = Data.Gifts.Values.First();
        (gift.MinRarityId, gift.MaxRarityId) = (min, max);
        var rows = Cards.CardForGift(gift, 1).Object.GetAllBelow<GiftCardRarity>(inactiveToo: true);
        Assert.Equal((sure, more), (Stars(rows[0].Object), Stars(rows[1].Object)));

        static string Stars(SceneObject row) =>
            string.Concat(row.Children.Where(star => star.Active).Select(star => star.Need<Image>().Color.A > 0 ? '*' : ' ')) is var stars && stars.Trim() == ""
                ? ""
                : stars;
    }

    [Theory]
    [InlineData("hero:large/r1_dark_moth/12:2", LootItemType.Hero, "r1_dark_moth", 12, 2, null)]
    [InlineData("*gift/bouquet/5/Free", LootItemType.Gift, "bouquet", 5, 0, "Free")]
    [InlineData("parcel/one/5", LootItemType.Nothing, null, 0, 0, null)]
    [InlineData("gift/bouquet/many", LootItemType.Nothing, null, 0, 0, null)]
    [InlineData("", LootItemType.Nothing, null, 0, 0, null)]
    public void A_card_id_names_one_item_or_nothing(string text, LootItemType kind, string? id, long amount, int awakening, string? label) =>
        Assert.Equal(new GenericCardId(kind, id!, amount, awakening, label), GenericCardId.Parse(text));

    [Theory]
    [InlineData("hero/nobody/1")]
    [InlineData("relic/star_lantern/1")]
    [InlineData("currency/gold/25")]
    [InlineData("")]
    public void Any_id_gives_a_small_card(string id)
    {
        var card = Cards.MakeCard<GenericCardSmall>();
        card.Setup(id, tappable: true);
        Assert.Equal(id.Contains("relic") ? "2<sprite=1f31f-1f31f>" : id.Contains("gold") ? "25" : "", card.Display.Text);
    }

    [Theory]
    [InlineData(null, 8)]
    [InlineData("r2_fire_warden", 0)]
    public void A_small_card_leads_to_the_hero_that_it_shows(string? heroId, int level)
    {
        var card = Cards.MakeCard<GenericCardSmall>();
        card.Setup("hero/r2_fire_warden/9", tappable: true, satisfiedProfileId: heroId);
        card.Rect.SetParentAndInsetAndSize(SceneManager.Instance.SceneController!.SceneObject, 130, 300, 60, 60);
        World.Run();
        World.Tap(card.Object);
        Settle();
        var page = Assert.IsType<HeroDetailsSceneModel>(SceneManager.Instance.CurrentSceneModel);
        Assert.Equal((level, HeroDetailsButtonLayout.ViewAllSkins), (page.CurrentHero!.Level, page.ButtonLayout));
    }

    [Theory]
    [InlineData("r1_dark_moth", 0, true)]
    [InlineData("r1_dark_moth", 99, false)]
    [InlineData("r1_dark_moth_e1", 0, true)]
    [InlineData("r1_fire_seer", 0, false)]
    public void A_new_hero_is_marked_if_he_can_awaken_another_one(string ownedHero, int awakening, bool isMarked)
    {
        Game.Change(player =>
        {
            player.Heroes.Clear();
            player.Grant(new Profile.Reward(ownedHero, LootItemType.Hero, 0));
            player.Heroes.Values.Single().AwakeningLevel = awakening;
            player.Grant(new Profile.Reward("r1_dark_moth", LootItemType.Hero, 0));
        });
        var reward = new Profile.Reward("r1_dark_moth", LootItemType.Hero, 0) { ProfileId = Me.Heroes!.Keys.Last() };
        var card = LootUtils.SmallCardForReward(reward)!;
        LootUtils.MarkCopy(card, reward);
        Assert.Equal(isMarked, card.Overlays!.Children.Any(static overlay => overlay.Active));
    }

    [Theory]
    [InlineData(3605, "01:00:05")]
    [InlineData(120, "02:00")]
    [InlineData(45, "45")]
    [InlineData(93784, "1:02:03:04")]
    [InlineData(-1, "")]
    public void A_countdown_keeps_its_zeros(int seconds, string text) => Assert.Equal(text, RelicCardSkillRechargeText.Write(TimeSpan.FromSeconds(seconds)));
}
