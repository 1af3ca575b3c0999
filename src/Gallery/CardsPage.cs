using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows all kinds of cards in all their states.</summary>
public sealed class CardsPage : Component
{
    private static readonly string[] Faces =
    [
        "r1_dark_moth", "r2_fire_warden", "r4_light_duellist", "r1_earth_nomad", "r2_water_warden", "r4_dark_herald",
        "r1_water_mage", "r2_light_zealot", "r4_earth_elder", "r1_fire_seer", "r2_dark_warden", "r4_water_tamer", "r1_light_guardian",
        "r2_earth_warden", "r4_fire_artificer",
    ];

    private Data _data = null!;
    private float _height;

    [Set] public required SceneObject Rows { get; init; }
    [Set] public required ChromeCardManager Cards { get; init; }

    protected override void OnFirstFrame()
    {
        _data = ShippedContent.Load();
        ConfigManager.Instance.Use(_data);
        var purse = new OrderedMap<string, Profile.Currency>();
        foreach (var (id, currency) in _data.Currencies) purse[id] = new(id, currency.RechargeRate, 100, 100);
        ProfileManager.Instance.ApplyUpdate(new()
        {
            Currencies = purse,
            NewHeroes = ["new"],
            NewSkins = [_data.Skins.GetAt(1).Key],
            Catalysts = new() { [_data.Skins.GetAt(1).Value.ShardCatalystId!] = 7, [_data.Skins.GetAt(3).Value.ShardCatalystId!] = 10 },
            Skins = new() { [_data.Skins.GetAt(0).Key] = new(_data.Skins.GetAt(0).Key, DateTimeUTC.Now) }
        });
        Cards.SetupCards();

        Section("Thirty heroes", 57, 74, 5,
            Enumerable.Range(0, 30).Select(i => Medium(Hero(Faces[i * 7 % Faces.Length], 1 + i * i % 11 % 6, level: i))), above: 16);
        Section("Rarity", 88, 142, 3,
            Enumerable.Range(1, 6).Select(rarity =>
                Card(Hero(Faces.First(id => _data.Heroes[id].RarityId <= rarity && _data.Heroes[id].MaxRarityId >= rarity), rarity, level: rarity * 5))),
            above: 26);
        var (locked, inUse, grey) = (Card(Hero(Faces[7], 2)), Card(Hero(Faces[8], 4)), Cards.CardForHero(Hero(Faces[9], 3), showScrim: true));
        locked.Mark("Rank 30", World.Service<Assets>().Get<Picture>("pictures/icons/lock"));
        inUse.Mark("In Use");
        var unknown = Hero(Faces[10], 5);
        unknown.IsDisplayUnknown = true;
        var leader = Card(Hero(Faces[2], 6, level: 99));
        leader.Object.NeedBelow<HeroCardLeaderBadge>(inactiveToo: true).Object.Active = true;
        Section("New, awake, in use, locked", 88, 142, 3, [Card(Hero(Faces[5], 4, profileId: "new")), Card(Hero(Faces[11], 5, awakening: 3)), inUse, locked,
            grey, leader, Card(unknown), Chosen(Hero(Faces[12], 3))], above: 26);

        var back = Rows.Make("cards/heroBack").Need<HeroCard>();
        back.Setup(Hero(Faces[2], 6), this, showScrim: false, showSkin: true);
        Section("The back of a card", 304, 240, 1, [back]);
        Counters("Who counters an enemy");
        Team("A team with a borrowed hero");
        Section("Relics and gambits", 88, 142, 3, _data.Relics.Keys.Select((id, i) => Cards.CardForRelic(Relic(id, 1 + i * 3))));
        Section("Chosen, in use, locked, for sale", 88, 142, 3, States(_data.Relics.Keys.Take(4).Select(id => Cards.CardForRelic(Relic(id, 4))))
            .Concat(States(_data.Scrolls.Values.Take(4).Select(scroll => Cards.CardForScroll(scroll, 5)))));
        Section("Scrolls", 88, 142, 3, _data.Scrolls.Values.Take(3).Select((scroll, i) => Cards.CardForScroll(scroll, 3 + i * 40)));
        Section("Skins", 88, 142, 3, _data.Skins.Values.Select(skin => Cards.CardForSkin(skin)), above: 26);
        Section("Catalysts", 96, 122, 3, _data.Catalysts.Values.OrderBy(catalyst => catalyst.IsSkinShard).Take(6)
            .Select((catalyst, i) => Cards.CardForCatalyst(catalyst, 5 * i, i % 2 * 12)));
        Section("Currencies", 96, 122, 3, _data.Currencies.Values.Where(currency => currency.LargeAsset is not null).Take(6)
            .Select((currency, i) => Cards.CardForCurrency(currency, 1240 * i)));
        Section("Crates and presents", 96, 122, 3,
        [
            .. _data.Crates.Values.Take(3).Select(crate => Cards.CardForCrate(crate, 2)),
            .. _data.InboxCampaigns.Values.Take(3).Select(campaign => Cards.CardForInboxCampaign(campaign, 1)),
        ]);
        Section("Gifts", 96, 122, 3, _data.Gifts.Values.Take(3).Select((gift, i) => Cards.CardForGift(gift, i + 1)));
        Section("Small cards", 52, 52, 5,
        [
            .. Enumerable.Range(1, 5).Select(i => Cards.CreateSmallCardFor(LootItemType.Hero, _data.Heroes.Keys.ElementAt(i * 4), 1)),
            .. _data.Relics.Keys.Take(3).Select(id => Cards.CreateSmallCardFor(LootItemType.Relic, id, 1)),
            .. _data.Currencies.Keys.Take(3).Select(id => Cards.CreateSmallCardFor(LootItemType.Currency, id, 12_500)),
            .. _data.Catalysts.Keys.Take(3).Select(id => Cards.CreateSmallCardFor(LootItemType.Catalyst, id, 4)),
            Cards.CreateSmallCardFor(LootItemType.Skin, _data.Skins.GetAt(1).Key, 1),
            Cards.CreateSmallCardFor(LootItemType.Scroll, _data.Scrolls.Keys.First(), 3),
            Cards.CreateSmallCardFor(LootItemType.Gift, _data.Gifts.Keys.First(), 1),
            Cards.CreateSmallCardFor(LootItemType.Crate, _data.Crates.Keys.First(), 2),
            Cards.CreateSmallCardFor(LootItemType.InboxCampaign, _data.InboxCampaigns.Keys.First(), 1),
        ]);
        Rows.Rect.SetSize(Axis.Vertical, _height + 40);
    }

    /// <summary>Gives each of four cards another state.</summary>
    private IEnumerable<ItemCard> States(IEnumerable<ItemCard> cards)
    {
        var states = new Action<ItemCard>[]
        {
            static card => card.Mark(null, number: 1), static card => card.Mark("In Use"),
            card => card.Mark("Rank 30", World.Service<Assets>().Get<Picture>("pictures/icons/lock")), card => card.Price(_data.Currencies["gold"], 1_250),
        };
        return cards.Zip(states, static (card, show) =>
        {
            show(card);
            return card;
        });
    }

    private HeroCard Card(Profile.Hero hero) => Cards.CardForHero(hero);

    private HeroCard Medium(Profile.Hero hero) => Cards.MediumCardForHero(hero);

    private HeroCard Chosen(Profile.Hero hero)
    {
        var card = Card(hero);
        var overlay = card.Object.NeedBelow<HeroCardOverlays>(inactiveToo: true).Object.Make("cards/selected");
        overlay.Need<HeroCardOverlaySelected>().Text.Text = "2";
        return card;
    }

    /// <summary>Returns the hero's form with that rarity, or the closest one.</summary>
    private Profile.Hero Hero(string id, int rarity, int level = 12, int awakening = 0, string? profileId = null)
    {
        var forms = _data.Heroes.Keys.Where(form => form == id || form.StartsWith($"{id}_e", StringComparison.Ordinal));
        var form = forms.MinBy(form => Math.Abs(_data.Heroes[form].RarityId - rarity))!;
        var hero = Profile.Hero.TempHero(_data, form, 40, Math.Min(level, _data.Heroes[form].LevelMax), awakening, null);
        if (profileId is not null) hero.HeroId = profileId;
        return hero;
    }

    private Profile.Relic Relic(string id, int level) => Profile.Relic.TempRelic(_data, id, 30, level);

    /// <summary>Shows an enemy as a team sees it that can counter its skill, and defeated, as one sees it that can't.</summary>
    private void Counters(string title)
    {
        Head(title, above: 6);
        var heroes = _data.Heroes.Keys.Select(id => Profile.Hero.TempHero(_data, id, 0, 0, 0, null)).ToList();
        var enemy = heroes.Find(hero => TeamHeroCounterSkillText.CountersOf(hero, [], heroes).Count > 0) ?? heroes[0];
        foreach (var (team, isKilled) in new[] { (heroes, false), ([], true) })
        {
            var view = Rows.Make("team/counter").Need<TeamHeroCounterView>();
            view.AddHeroCard(Medium(enemy));
            view.Setup(enemy, [], team, isKilled);
            Place(view.Rect, 8, _height, 304, 66);
            _height += 72;
        }
    }

    private void Team(string title)
    {
        Head(title, above: 18);
        var view = Rows.Make("gallery/team");
        var heroes = Faces.Take(Profile.Team.HeroCount + 1).Select(id => Hero(id, 2)).ToList();
        var team = new Profile.Team(0, "The Understudies", [.. heroes.SkipLast(1).Select(static hero => hero.HeroId)], []);
        var player = new Profile.Player { Heroes = [] };
        foreach (var hero in heroes.SkipLast(1)) player.Heroes[hero.HeroId] = hero;
        view.NeedBelow<TeamHeroCardView>().LoadWithTeam(team, player, helper: heroes[^1]);
        view.NeedBelow<TeamStats>().LoadWithTeam(team, player, [], heroes[^1]);
        Place(view.Rect, 8, _height, 304, 104);
        _height += 110;
    }

    private void Head(string title, float above)
    {
        var head = Rows.Make("text/section");
        head.NeedBelow<Label>().Text = title;
        Place(head.Rect, 8, _height, 304, 20);
        _height += 24 + above;
    }

    private void Section(string title, float width, float height, int columns, IEnumerable<ItemCard> cards, float above = 6)
    {
        Head(title, above);
        var gap = (304 - columns * width) / Math.Max(1, columns - 1);
        var i = 0;
        // Tall pictures are drawn behind the row above.
        foreach (var card in cards)
        {
            card.Object.SetParent(Rows);
            card.Object.SiblingIndex = 0;
            Place(card.Rect, 8 + i % columns * (width + gap), _height + i / columns * (height + above), width, height);
            i++;
        }
        _height += (i + columns - 1) / columns * (height + above) + 10;
    }

    private static void Place(LayoutRect rect, float left, float top, float width, float height)
    {
        (rect.AnchorMin, rect.AnchorMax) = (new(0, 1), new(0, 1));
        (rect.OffsetMin, rect.OffsetMax) = (new(left, -top - height), new(left + width, -top));
    }
}
