using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using Player = QV.Server.Player;

namespace QV.Tests;

/// <summary>Tests how the server begins, counts, restarts and pays quests.</summary>
public sealed class QuestProgressTests : IDisposable
{
    private readonly GameServer _server = GameServer.Start(TestContent.Options);
    private readonly TestGame _game;
    private readonly IDisposable _entered;
    private DateTime _now = new(2027, 3, 3, 20, 0, 0, DateTimeKind.Utc);

    private static Profile.Player Me => ProfileManager.Player;

    public QuestProgressTests()
    {
        _server.Clock.Source = () => _now;
        _game = TestGame.Start(_server);
        _entered = _game.World.Enter();
    }

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void The_first_week_leads_a_new_player_from_quest_to_quest()
    {
        Assert.Equal(["first_light", "stage_door"], Me.Quests!.Keys.Order());
        Step("first_light", () => _game.Win("moonlit_meadow_1"));
        Step("four_lamps", () => Win(2, 4));
        Assert.Contains("daily_missions", Me.Quests!.Keys);
        Assert.Equal(1, Me.Quests["weekly_days"].Progress);
        Step("first_rehearsal", () => _game.Send(new FusionRequest(HeroIdOf("r2_fire_warden"), [], new() { ["potion_fire"] = 1 })));
        Step("new_face", () =>
        {
            var groups = Me.TeamGroups!;
            // Cinder Poll may have been spent on a power-up. Any other new hero counts too.
            _game.Change(player => player.Grant(new Reward("r2_earth_warden", LootItemType.Hero, 0)));
            groups[0].Teams[0].HeroIds[0] = HeroIdOf("r2_earth_warden");
            _game.Send(new EquipTeamGroupsRequest(groups));
        });
        Step("stars_wanted", () => Win(5, 6));
        Step("own_magic", () => _game.Win("moonlit_meadow_7", skills: 10));
        Step("ten_lamps", () => Win(8, 10));
        Step("fresh_paint", () => _game.Send(new ForgeCraftRequest("evolve_r1_fire_seer")));
        Step("errand", SendAFriend);
        Step("moth_queen", () => Win(11, 14));
        Assert.Single(Me.Relics!.Values, relic => relic.ConfigRelicId == "star_lantern");
        Step("brass_key", () =>
        {
            _game.Change(player =>
            {
                player.Grant(new Reward("xp", LootItemType.Currency, 500));
                while (player.RankUp()) { }
            });
            for (var mission = 1; mission <= 3; mission++) _game.Win($"prop_cellar_{mission}");
        });

        // Its parts are done when it begins.
        Assert.Equal("r2_water_warden", Claim("first_week").Rewards[0].Id);
        Assert.Empty(_game.Send(new QuestClaimRequest("first_week")).Results);
    }

    [Fact]
    public void A_power_up_from_before_the_quest_counts()
    {
        _game.Change(player => player.Grant(new Reward("potion_fire", LootItemType.Currency, 1)));
        _game.Send(new FusionRequest(HeroIdOf("r2_fire_warden"), [], new() { ["potion_fire"] = 1 }));
        Win(1, 4);
        Claim("first_light");
        Claim("four_lamps");
        Assert.NotEmpty(Claim("first_rehearsal").Rewards);
    }

    /// <summary>Before, each victory counted, so players may have more progress than missions.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void The_first_four_missions_have_to_be_won_once_each(int stored)
    {
        _game.Change(player => player.Quests["four_lamps"] = new("four_lamps", QuestStatus.Active, stored));
        _game.Win("moonlit_meadow_1");
        Claim("first_light");
        for (var i = 0; i < 3; i++) _game.Win("moonlit_meadow_1");
        Assert.Equal(Math.Max(1, stored), Me.Quests!["four_lamps"].Progress);
        Win(2, 4);
        Claim("four_lamps");
    }

    [Fact]
    public void Each_victory_in_a_dungeon_counts_for_the_quest_about_them()
    {
        _server.Change(static state => state.Config.Quests["brass_key"].Gate2 = new() { NoOp = new() });
        _game.Change(static player => player.Stats.Level = 10);
        for (var victory = 1; victory <= 3; victory++) _game.Win("prop_cellar_1");
        Claim("brass_key");
    }

    [Fact]
    public void A_repeated_request_counts_once_and_the_next_day_begins_at_zero()
    {
        Win(1, 4);
        Claim("first_light");
        Claim("four_lamps");
        var battle = _game.Begin("moonlit_meadow_1");
        _server.Faults.Inject(FaultKind.TruncateResponse, ProtocolConstants.EndMissionUrl);
        var end = _game.Queue(Victory.EndOf(battle, gems: 400));
        _game.UntilAfterRetries(() => end.Done, "the answer");
        Assert.Equal((1, 300), (Me.Quests!["daily_missions"].Progress, Me.Quests["daily_gems"].Progress));
        Assert.Equal("gold", Claim("daily_gems").Rewards[0].Id);

        _now += TimeSpan.FromHours(3.9);
        _game.Win("moonlit_meadow_1");
        Assert.Equal((2, QuestStatus.Completed), (Me.Quests["daily_missions"].Progress, Me.Quests["daily_gems"].Status));
        _game.Change(player => player.Quests["daily_skills"].Progress = 8);
        var potions = Me.Currencies!["potion_water"].Amount;
        _now += TimeSpan.FromHours(0.2);
        _game.Poll();
        Assert.Equal(potions + 3, Me.Currencies["potion_water"].Amount);
        _game.Win("moonlit_meadow_1");
        Assert.Equal((1, QuestStatus.Active, 0, 3),
            (Me.Quests["daily_missions"].Progress, Me.Quests["daily_gems"].Status, Me.Quests["daily_gems"].Progress, Me.Quests["weekly_missions"].Progress));
    }

    [Fact]
    public void A_claim_that_arrives_after_midnight_shows_the_reward_of_the_old_day()
    {
        Win(1, 4);
        Claim("first_light");
        Claim("four_lamps");
        _game.Change(static player => player.Quests["daily_skills"].Progress = 8);
        _now = _now.Date.AddDays(1);
        var potions = Me.Currencies!["potion_water"].Amount;
        Assert.Contains(Claim("daily_skills").Rewards, static reward => reward is { Id: "potion_water", Amount: 3 });
        Assert.Equal((potions + 3, 0), (Me.Currencies["potion_water"].Amount, Me.Quests!["daily_skills"].Progress));
    }

    public static TheoryData<QuestType, string, Action<Player>, int> Deeds => new()
    {
        { QuestType.HeroOwn, "r1_dark_moth", player => player.Grant(new Reward("r1_dark_moth", LootItemType.Hero, 0)), 2 },
        { QuestType.HeroEarn, "r1_dark_moth", player => player.Grant(new Reward("r1_dark_moth", LootItemType.Hero, 0)), 1 },
        { QuestType.HeroEarn, "r1_fire_seer", player => player.Grant(new Reward("r1_dark_moth", LootItemType.Hero, 0)), 0 },
        { QuestType.HeroNotOwned, "r1_fire_seer", _ => { }, 1 },
        { QuestType.HeroEquip, "", _ => { }, 5 },
        { QuestType.CurrencyEarn, "gems", player => player.Grant(new Reward("gems", LootItemType.Currency, 7)), 7 },
        { QuestType.CurrencyOwn, "honor", player => player.Grant(new Reward("honor", LootItemType.Currency, 8)), 8 },
        { QuestType.RelicOwn, "", player => player.Grant(new Reward("music_box", LootItemType.Relic, 0)), 1 },
        { QuestType.CatalystOwn, "paint_fire", player => player.Grant(new Reward("paint_fire", LootItemType.Catalyst, 3)), 3 },
        { QuestType.GuildJoin, "", _ => { }, 0 },
        { QuestType.CurrencyOwn, "gold", _ => { }, 9 },
    };

    [Theory, MemberData(nameof(Deeds))]
    public void Quests_count_possessions_and_earnings(QuestType type, string id, Action<Player> deed, int progress)
    {
        _server.Change(state =>
        {
            state.Config.Quests["first_light"].Quantity = 9;
            state.Rules.Quests["first_light"] = new() { Type = type, Ids = id == "" ? [] : [id] };
        });
        _game.Change(deed);
        Assert.Equal(progress, Me.Quests!["first_light"].Progress);
    }

    [Theory]
    [InlineData(QuestType.HeroUseTeamWinMission, "r1_dark_moth", 1)]
    [InlineData(QuestType.HeroUseTeamWinMission, "r1_fire_seer", 0)]
    [InlineData(QuestType.SkinUseTeamWinMission, "r2_fire_warden_frost", 1)]
    [InlineData(QuestType.SkinUseTeamWinMission, "r2_fire_warden_rose", 0)]
    public void Quests_count_victories_of_certain_heroes_and_costumes(QuestType type, string id, int progress)
    {
        _server.Change(state => state.Rules.Quests["first_light"] = new() { Type = type, Ids = [id] });
        _game.Change(static player => player.Grant(new Reward("r2_fire_warden_frost", LootItemType.Skin, 1)));
        _game.Send(new SkinEquipRequest("r2_fire_warden", "r2_fire_warden_frost"));
        _game.Win("moonlit_meadow_1");
        Assert.Equal(progress, Me.Quests!["first_light"].Progress);
    }

    [Fact]
    public void A_quest_that_outlives_its_event_pays_once()
    {
        _server.Change(state =>
        {
            state.Config.Quests["first_light"].Gate2 = new()
            {
                Operator = new(GateOp.OR, [state.Config.Quests["daily_missions"].Gate2!.Find(gate => gate.Event is not null)!, new() { NoOp = new() }]),
            };
            state.Config.Quests["first_light"].Quantity = 1;
            state.Rules.Quests["first_light"] = new() { Type = QuestType.CurrencyOwn, Ids = ["gems"] };
        });
        _game.Poll();
        _server.Change(state => state.Config.Quests["first_light"].Gate2 = new() { NoOp = new() });
        for (var i = 0; i < 3; i++) _game.Poll();
        var gold = Me.Currencies!.Values.Sum(balance => balance.Amount);
        for (var i = 0; i < 3; i++) _game.Poll();
        Assert.Equal(gold, Me.Currencies.Values.Sum(balance => balance.Amount));
        Assert.Single(_game.Send(new QuestClaimRequest("first_light")).Results);
        Assert.Empty(_game.Send(new QuestClaimRequest("first_light")).Results);
    }

    [Fact]
    public void A_completed_quest_whose_event_has_ended_pays_once()
    {
        _game.Change(static player => player.Quests["first_light"].Progress = player.Game.Config.Quests["first_light"].Quantity);
        var before = Me.Currencies!.Values.Sum(static balance => balance.Amount);
        _server.Change(static state => state.Config.Quests["first_light"].Gate2 = new() { Event = new(["yesterday"], EventPhases.Main) });
        _game.Poll();
        var paid = Me.Currencies.Values.Sum(static balance => balance.Amount);
        Assert.True(paid > before);
        _server.Change(static state => state.Config.Quests["first_light"].Gate2 = new() { NoOp = new() });
        Assert.Empty(_game.Send(new QuestClaimRequest("first_light")).Results);
        Assert.Equal(paid, Me.Currencies.Values.Sum(static balance => balance.Amount));
    }

    [Fact]
    public void A_release_that_asks_for_less_than_was_done_completes_the_quest()
    {
        _server.Change(static state => state.Config.Quests["first_light"].Quantity = 9);
        _game.Change(static player => player.Quests["first_light"].Progress = 5);
        _server.Change(static state => state.Config.Quests["first_light"].Quantity = 3);
        _game.Poll();
        Assert.Equal(3, Me.Quests!["first_light"].Progress);
    }

    [Fact]
    public void Removing_a_skin_does_not_count_as_equipping_one()
    {
        const string Wick = "r2_fire_warden", Frost = "r2_fire_warden_frost";
        _server.Change(state =>
        {
            state.Config.Quests["first_light"].Quantity = 9;
            state.Rules.Quests["first_light"] = new() { Type = QuestType.SkinEquip };
        });
        _game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        _game.Send(new SkinEquipRequest(Wick, Frost));
        _game.Send(new SkinEquipRequest(Wick, ProfileConstants.NoSkin));
        Assert.Equal(1, Me.Quests!["first_light"].Progress);
    }

    /// <summary>The first level that players see is 1, and the first that is stored 0.</summary>
    [Theory]
    [InlineData(18, 0)]
    [InlineData(19, 1)]
    public void A_hero_counts_from_the_level_that_the_quest_names(int stored, int progress)
    {
        _server.Change(static state => state.Rules.Quests["first_light"] = new() { Type = QuestType.HeroOwnLevel, Least = 20 });
        _game.Change(player => player.Heroes.Values.First().Level = stored);
        Assert.Equal(progress, Me.Quests!["first_light"].Progress);
    }

    [Fact]
    public void Victories_count_for_the_heroes_of_the_team_that_has_won()
    {
        const string Warden = "r2_earth_warden";
        _server.Change(static state => state.Rules.Quests["first_light"] = new() { Type = QuestType.HeroUseTeamWinMission, Ids = [Warden] });
        _game.Change(static player =>
        {
            player.Grant(new Reward(Warden, LootItemType.Hero, 0));
            player.Profile.TeamGroups![0].Teams[1].HeroIds = [player.Heroes.Values.First(static hero => hero.ConfigHeroId == Warden).HeroId];
        });
        _game.Win("moonlit_meadow_1", team: 0);
        Assert.Equal(0, Me.Quests!["first_light"].Progress);
        _game.Win("moonlit_meadow_1", team: 1);
        Assert.Equal(1, Me.Quests["first_light"].Progress);
    }

    private void Win(int from, int to)
    {
        for (var mission = from; mission <= to; mission++) _game.Win($"moonlit_meadow_{mission}");
    }

    private static string HeroIdOf(string kind) => Me.Heroes!.Values.First(hero => hero.ConfigHeroId == kind).HeroId;

    private void SendAFriend()
    {
        var bot = _game.Send(new FetchStrangersRequest("ember_bazaar_1")).Strangers[0].GamerId;
        Assert.Null(_game.Refusal(new InviteFriendRequest(bot)));
        _now += TimeSpan.FromMinutes(1);
        _game.Change(static player => player.RankUp());
        Assert.Null(_game.Refusal(new StartAllyMissionRequest("fetch_props", bot)));
        _now += TimeSpan.FromMinutes(31);
        _game.Send(new ClaimAllyMissionRequest("fetch_props", true));
    }

    /// <summary>Nothing is paid before the quest is completed.</summary>
    private void Step(string quest, Action play)
    {
        _game.Change(player => player.Grant(new Reward("stamina", LootItemType.Currency, 60)));
        Assert.Empty(_game.Send(new QuestClaimRequest(quest)).Results);
        Assert.Equal(QuestStatus.Active, Me.Quests![quest].Status);
        play();
        Claim(quest);
    }

    private QuestClaimResult Claim(string quest) => Assert.Single(_game.Send(new QuestClaimRequest(quest)).Results);
}
