using QV.Protocol;
using QV.Protocol.Debug;
using QV.Protocol.RB;
using QV.Server;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV.Tests;

/// <summary>The life of the real raid bosses on the server: they appear, are shared, are defeated and pay.</summary>
public sealed class RaidBossTests : IDisposable
{
    private const string Dragon = "raid_paper_dragon", Whale = "raid_drum_whale", Orchestra = "night_orchestra";

    private static readonly DateTime Saturday = new(2026, 1, 10, 12, 0, 0, DateTimeKind.Utc);

    private readonly TestGame _game = new(now: Saturday, options: TestContent.Options with { Random = new(5) });

    private DateTime _now = Saturday;

    public RaidBossTests()
    {
        _game.Server.Clock.Source = () => _now;
        _game.SignIn();
    }

    public void Dispose() => _game.Dispose();

    private static Profile.Player Me => ProfileManager.Player;

    private static RaidBoss Boss => OwnBoss(Dragon);

    private static RaidBoss OwnBoss(string kind) => Me.RaidBosses!.First(boss => boss.ConfigId == kind && boss.SharedByGamer is null);

    [Fact]
    public void A_defeated_boss_pays_once_and_the_next_one_comes()
    {
        Poll();
        var first = Boss;
        Assert.NotNull(_game.Refusal(new RBClaimRequest(first.Id)));
        Defeat(first);
        Assert.Equal(RaidBoss.State.Victory, Boss.GetState());

        var (gold, heroes) = (_game.AmountOf("gold"), Me.Heroes!.Count);
        for (var i = 0; i < 2; i++) _game.Send(new RBClaimRequest(first.Id));
        // The only fighter has met all objectives. The hardest one pays a hero.
        Assert.Equal((gold + 600 + 150 * first.Level, heroes + 1), (_game.AmountOf("gold"), Me.Heroes!.Count));
        Assert.DoesNotContain(Me.RaidBosses!, boss => boss.Id == first.Id);
        _game.Server.Change(state => Assert.Null(state.FindShared<SharedRaidBoss>(first.Id)));

        Poll();
        Assert.Equal(Boss.MaxHealth, Boss.CurrentHealthAsDouble);
    }

    [Fact]
    public void Two_objectives_that_pay_gold_are_both_paid()
    {
        _game.Server.Change(static state =>
        {
            var rewards = state.Config.RaidBosses[Dragon].RewardIds;
            rewards[1] = rewards[0];
        });
        Poll();
        var boss = Boss;
        Defeat(boss);
        var gold = _game.AmountOf("gold");
        _game.Send(new RBClaimRequest(boss.Id));
        Assert.Equal(gold + 2 * (600 + 150 * boss.Level), _game.AmountOf("gold"));
    }

    [Fact]
    public void Objectives_that_others_have_met_pay_nothing()
    {
        Poll();
        var boss = Boss;
        Strike(boss, boss.MaxHealth / 5);
        _game.Server.Change(state => LetStrangerWin(boss.Id, state));
        var before = Balances();
        _game.Send(new RBClaimRequest(boss.Id));
        // The player was there, but has done less than a quarter of the work, and nobody was called.
        Assert.Equal((before.Gold + 600 + 150 * boss.Level, before.Honor + 20 + 5 * boss.Level, before.Tickets, before.Heroes), Balances());

        (long Gold, long Honor, long Tickets, int Heroes) Balances() =>
            (_game.AmountOf("gold"), _game.AmountOf("honor"), _game.AmountOf("raid_tickets"), Me.Heroes!.Count);
    }

    [Fact]
    public void A_boss_is_complete_when_it_is_loaded()
    {
        Poll();
        _game.Change(player =>
        {
            var shared = player.Game.FindShared<SharedRaidBoss>(Boss.Id)!;
            Assert.False(shared.IsFull);
            Assert.False(shared.IsDefeated);
            Assert.Equal(Boss.MaxHealth, shared.CopyTo(player).MaxHealth);
        });
    }

    [Fact]
    public void Bosses_appear_only_during_their_festival_and_escape_at_its_end()
    {
        GoTo(Saturday.AddDays(-3));
        Poll();
        Assert.DoesNotContain(Me.RaidBosses!, static boss => boss.ConfigId == Dragon);
        GoTo(Saturday.AddDays(1.4));
        Poll();
        var end = new DateTime(2026, 1, 12, 0, 0, 0, DateTimeKind.Utc);
        Assert.Equal(end, Boss.EscapeTime.ToDateTime());

        // Between two festivals there is no other boss to go to.
        GoTo(end.AddSeconds(1));
        Assert.Equal(ErrorReason.RaidBoss_ActivityIsInactive, _game.Refusal(Start(Boss)));
        GoTo(Saturday.AddDays(7));
        Assert.Equal(ErrorReason.RaidBoss_BossHasEscaped, _game.Refusal(Start(Boss)));
    }

    /// <param name="hours">The dragon stays for 24 hours, the whale for 12. A battle may take a day.</param>
    [Theory]
    [InlineData(Dragon, 25)]
    [InlineData(Whale, 13)]
    public void Whoever_pauses_until_others_have_won_shares_the_victory(string kind, int hours)
    {
        Poll();
        var boss = OwnBoss(kind);
        var start = _game.Send(Start(boss));
        _game.Server.Change(state => LetStrangerWin(boss.Id, state));
        GoTo(_now.AddHours(hours));
        Assert.Equal(RaidBoss.State.Victory, _game.Send(AttackOf(start.BattleInstanceId, 1)).RaidBoss.GetState());
        Assert.Equal(ErrorReason.RaidBoss_BossIsDead, _game.Refusal(Start(boss)));
    }

    [Fact]
    public void Friends_are_called_once_an_hour_and_strangers_never()
    {
        Poll();
        var (friend, stranger, bot) = ("", "", "");
        _game.Change(player =>
        {
            var (one, other) = (player.Game.Create(), player.Game.Create());
            (friend, stranger, bot) = (one.Id, other.Id, player.Game.Rules.Bots[40].BasicInfo!.GamerId);
            player.Friends[one.Id] = one.Card;
        });
        var answer = _game.Send(new RBShareRequest(Boss.Id, [friend, stranger, friend, bot]));
        Assert.Equal([friend], answer.Participants!.Where(static part => part.Rallied).Select(static part => part.Gamer.GamerId));
        Assert.DoesNotContain(_game.Send(new RBShareRequest(OwnBoss(Whale).Id, [friend])).Participants!, static part => part.Rallied);
        _game.Server.Change(state => Assert.Equal(Me.BasicInfo!.GamerId, state.Find(friend)!.Profile.RaidBosses!.Single().SharedByGamer!.GamerId));
    }

    /// <summary>Bots fight by the clock: it makes no difference whether somebody looks.</summary>
    [Fact]
    public void Called_friends_do_the_same_damage_whether_the_player_watches_or_not()
    {
        double After(bool watches)
        {
            using var game = new TestGame(now: Saturday, options: TestContent.Options with { Random = new(9) });
            using var entered = game.World.Enter();
            var now = Saturday;
            game.Server.Clock.Source = () => now;
            game.SignIn();
            game.Send(new RBListRequest());
            var friends = new List<string>();
            game.Change(player =>
            {
                foreach (var bot in player.Game.Rules.Bots.Skip(10).Take(5).Select(bot => player.Game.FindCard(bot.BasicInfo!.GamerId)!))
                {
                    player.Friends[bot.GamerId] = bot;
                    friends.Add(bot.GamerId);
                }
            });
            var boss = Boss;
            Assert.Equal(5, game.Send(new RBShareRequest(boss.Id, friends)).Participants!.Count(static part => part.Rallied));
            for (var seconds = 0; watches && seconds < 2 * 60 * 60; seconds += 30)
            {
                now = Saturday.AddSeconds(seconds);
                game.Send(new RBDetailsRequest(boss.Id));
            }
            now = Saturday.AddHours(2);
            var health = game.Send(new RBDetailsRequest(boss.Id)).RaidBoss.CurrentHealthAsDouble;
            Assert.InRange(health, 1, boss.MaxHealth - 1);
            return health;
        }

        Assert.Equal(After(watches: true), After(watches: false));
    }

    [Fact]
    public void Developers_who_ask_for_a_boss_of_a_series_get_all_of_them()
    {
        _game.Send(new SpawnRaidBossRequest("raid_night_bass", 1));
        Assert.Equal(["raid_night_harp", "raid_night_bass", "raid_night_timpani"], Me.MultiBosses!.Single().Children.Select(static boss => boss.ConfigId));
    }

    [Fact]
    public void Each_boss_of_a_series_has_the_level_of_the_team_that_is_left_for_it()
    {
        _game.Change(static player =>
        {
            foreach (var (index, hero) in player.Game.Config.Heroes.Values.Where(static hero => hero is { HideInUi: false, LevelMax: > 20 }).Take(10).Index())
                player.Grant(new Profile.Reward(hero.HeroId!, Config.LootItemType.Hero, index < 5 ? 20 : 10));
        });
        Poll();
        Assert.Equal([20, 10, 0], Me.MultiBosses!.Single().Children.Select(static boss => boss.Level));
    }

    [Fact]
    public void A_release_that_lowers_the_health_of_a_boss_lowers_what_is_left_of_it()
    {
        Poll();
        var boss = Boss;
        _game.Server.Change(state => state.FindShared<SharedRaidBoss>(boss.Id)!.Boss.CurrentHealthAsDouble = boss.MaxHealth * 4);
        Poll();
        Assert.Equal(boss.MaxHealth, Boss.CurrentHealthAsDouble);
        Strike(boss, 1);
        Assert.Equal(boss.MaxHealth - 1, Boss.CurrentHealthAsDouble);
    }

    [Fact]
    public void A_series_is_fought_in_its_order_with_new_heroes_each_time_and_each_boss_pays_once()
    {
        _game.Change(static player =>
        {
            foreach (var hero in player.Game.Config.Heroes.Values.Where(static hero => !hero.HideInUi).Take(12))
                player.Grant(new Profile.Reward(hero.HeroId!, Config.LootItemType.Hero, 0));
        });
        Poll();
        var series = Me.MultiBosses!.Single();
        var bosses = series.Children.ToList();
        Assert.NotNull(_game.Refusal(Start(bosses[1])));
        for (var i = 0; i < bosses.Count; i++)
        {
            Poll();
            Assert.Equal(bosses[i].Id, Me.MultiBosses!.Single().Current!.Id);
            if (i > 0) Assert.NotNull(_game.Refusal(Start(bosses[i])));
            UseHeroes(skip: 4 * i);
            var gold = _game.AmountOf("gold");
            Defeat(bosses[i]);
            for (var time = 0; time < 2; time++) _game.Send(new RBClaimRequest(bosses[i].Id));
            var paid = ConfigManager.Data.RaidBossRewards[$"{bosses[i].ConfigId}_Participation"].Single(static reward => reward.RewardItemId == "gold");
            Assert.Equal(gold + (long)paid.RewardAmountAtLevel(ConfigManager.Data, bosses[i].Level), _game.AmountOf("gold"));
        }
        Assert.Equal((0, 0), (Me.MultiBosses!.Count, Me.MultiBossBlockedItems!.Count));
        Assert.DoesNotContain(Me.RaidBosses!, boss => series.RaidBosses.Contains(boss.Id));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_escaped_series_stays_on_the_list_for_a_day_if_the_player_has_begun_it(bool hasBegun)
    {
        Poll();
        var series = Me.MultiBosses!.Single();
        if (hasBegun)
        {
            var first = series.Children[0];
            Defeat(first);
            _game.Send(new RBClaimRequest(first.Id));
        }
        GoTo(series.Children[1].EscapeTime.ToDateTime().AddMinutes(1));
        Poll();
        Assert.Equal(hasBegun, Me.MultiBosses!.Single().Id == series.Id);
        Assert.Equal(hasBegun ? RaidBoss.State.Escaped : RaidBoss.State.New, Me.MultiBosses!.Single().Current!.GetState());
        GoTo(_now.AddDays(1));
        Poll();
        Assert.NotEqual(series.Id, Me.MultiBosses!.Single().Id);
    }

    [Fact]
    public void A_series_that_was_begun_before_an_absence_pays_by_letter_and_leaves_nothing_behind()
    {
        Poll();
        var series = Me.MultiBosses!.Single();
        Defeat(series.Children[0]);
        GoTo(_now.AddDays(9));
        Poll();
        Assert.Single(Me.InboxMessages!, static message => message.Title == "Night Harp: your share");
        Assert.DoesNotContain(Me.RaidBosses!, boss => series.RaidBosses.Contains(boss.Id));
        Assert.NotEqual(series.Id, Me.MultiBosses!.Single().Id);
        Assert.Empty(Me.MultiBossBlockedItems!);
    }

    [Fact]
    public void All_mates_have_the_boss_of_their_guild_and_each_who_fought_is_paid_once()
    {
        List<string> mates = [];
        _game.Change(player =>
        {
            var guild = player.Game.FindGuildByName("Lantern Menders")!;
            foreach (var mate in new[] { player, player.Game.Create(), player.Game.Create() })
            {
                guild.Add(mate, Config.GuildMemberType.Member1);
                mates.Add(mate.Id);
            }
        });
        foreach (var mate in mates) As(mate, static player => player.UpdateRaidBosses());
        var shared = mates.Select(mate => _game.Server.Query(state => Spider(state.Find(mate)!).Id)).Distinct().Single();
        var gold = mates.ConvertAll(GoldOf);

        // The last one only watches.
        Fight(mates[0], 0.6);
        Fight(mates[1], 0.6);
        As(mates[2], static player => player.UpdateRaidBosses());
        Assert.Equal([RaidBoss.State.Victory, RaidBoss.State.Victory, RaidBoss.State.Killed],
            mates.Select(mate => _game.Server.Query(state => new ShowRaidBoss().Handle(new(shared), state.Find(mate)!).RaidBoss.GetState())));
        foreach (var mate in mates)
            for (var i = 0; i < 2; i++) As(mate, player => new ClaimRaidBoss().Handle(new(shared), player));
        var paid = mates.Select((mate, index) => GoldOf(mate) - gold[index]).ToList();
        Assert.True(paid[0] > 0);
        Assert.Equal([paid[0], paid[0], 0], paid);
        foreach (var mate in mates) As(mate, player => Assert.DoesNotContain(player.Profile.RaidBosses!, boss => boss.Id == shared));

        static RaidBoss Spider(Server.Player player) => player.Profile.RaidBosses!.Single(static boss => boss.ConfigId == "raid_chandelier_spider");
        long GoldOf(string mate) => _game.Server.Query(state => state.Find(mate)!.AmountOf("gold"));
        void As(string mate, Action<Server.Player> act) => _game.Server.Change(state => act(state.Find(mate)!));

        void Fight(string mate, double part)
        {
            var battle = "";
            As(mate, player => battle = new StartRaidBossBattle().Handle(new(shared, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 }, player)
                .BattleInstanceId);
            _now += TimeSpan.FromSeconds(2);
            As(mate, player => new AttackRaidBoss().Handle(AttackOf(battle, Spider(player).MaxHealth * part), player));
        }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void The_boss_of_a_guild_fits_its_players_whoever_sees_it_first(params int[] order) => _game.Server.Change(state =>
    {
        var (mates, absent) = (new[] { state.Create(), state.Create() }, state.Create());
        absent.PretendAbsence(state.Now.AddDays(-3));
        foreach (var (mate, level) in mates.Append(absent).Zip([10, 50, 1]))
        {
            state.FindShared<Server.Guild>("house_btns")!.Add(mate, Config.GuildMemberType.Member1);
            foreach (var hero in mate.Heroes.Values) hero.Level = level;
        }
        foreach (var index in order) mates[index].UpdateRaidBosses();
        Assert.All(mates, static mate => Assert.Equal(30, mate.Profile.RaidBosses!.Single(static boss => boss.ConfigId == "raid_chandelier_spider").Level));
    });

    [Fact]
    public void Who_changes_guilds_fights_one_boss_of_a_guild_a_day()
    {
        Change("house_btns");
        Change("house_stars");
        var second = Spiders().Single();
        _game.Send(Start(second));
        foreach (var guild in new[] { "house_btns", "house_lamp" }) Change(guild);
        Assert.Equal([second.Id], Spiders().Select(static boss => boss.Id));
        _now += TimeSpan.FromDays(1);
        Poll();
        Assert.Single(Spiders(), boss => boss.Id != second.Id);

        static IEnumerable<RaidBoss> Spiders() => Me.RaidBosses!.Where(static boss => boss.ConfigId == "raid_chandelier_spider");

        void Change(string guild)
        {
            _game.Change(player =>
            {
                player.LeaveGuild();
                player.Game.FindShared<Server.Guild>(guild)!.Add(player, Config.GuildMemberType.Member1);
            });
            Poll();
        }
    }

    [Fact]
    public void Nobody_is_called_to_the_boss_of_a_guild_without_bots()
    {
        string[] mates = _game.Server.Query(static state =>
        {
            var (first, second) = (state.Create(), state.Create());
            first.Stats.Level = second.Stats.Level = 30;
            Membership.Create(first, new("two", Config.DateTimeUTC.Epoc, "Two", "TWO", "", Config.GuildJoinType.InviteOnly, 0, "", "", "", [], []))
                .Add(second, Config.GuildMemberType.Member1);
            return new[] { first.Id, second.Id };
        });
        foreach (var mate in mates)
            _game.Server.Change(state =>
            {
                var player = state.Find(mate)!;
                new ListRaidBosses().Handle(new(), player);
                var boss = player.Profile.RaidBosses!.Single(static boss => boss.ConfigId == "raid_chandelier_spider");
                Assert.Null(boss.SharedByGamer);
                new StartRaidBossBattle().Handle(new(boss.Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 }, player);
            });
    }

    [Fact]
    public void A_friend_calls_within_ten_minutes_and_after_an_absence_only_one_boss_waits()
    {
        _game.Change(static player =>
        {
            var bot = player.Game.FindCard(player.Game.Rules.Bots[5].BasicInfo!.GamerId)!;
            player.Friends[bot.GamerId] = bot;
            // Beginners aren't called.
            player.Stats.Level = 3;
        });
        Poll();
        GoTo(_now + TimeSpan.FromMinutes(10));
        Poll();
        Assert.Single(Called());
        GoTo(_now + TimeSpan.FromDays(9));
        Poll();
        Assert.True(Assert.Single(Called()).EscapeTime.ToDateTime() >= _now.AddHours(4));

        static IEnumerable<RaidBoss> Called() => Me.RaidBosses!.Where(static boss => boss.SharedByGamer is not null);
    }

    [Fact]
    public void Whoever_heals_a_boss_undoes_only_the_own_damage()
    {
        Poll();
        _game.Server.Change(static state => LetStrangerStrike(Boss.Id, 0.5, state));
        Strike(Boss, 100);
        // Some skills turn blows into healing.
        Strike(Boss, -Boss.MaxHealth);
        Assert.Equal(Boss.MaxHealth / 2, Boss.CurrentHealthAsDouble, 1.0);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(false, -14)]
    public void Winners_who_stay_away_get_their_rewards_by_letter(bool isWonByFriend, int correction)
    {
        Poll();
        var (id, health) = (Boss.Id, Boss.MaxHealth);
        Strike(Boss, isWonByFriend ? health / 2 : health);
        _now += TimeSpan.FromDays(14);
        _game.Server.Change(state =>
        {
            if (isWonByFriend) LetStrangerWin(id, state);
            // Whoever looks at a list deletes old bosses.
            state.Create().UpdateRaidBosses();
            Assert.Null(state.FindShared<SharedRaidBoss>(id));
        });
        // The machine's clock may have been ahead.
        GoTo(_now.AddDays(correction));
        Poll();
        Assert.DoesNotContain(Me.RaidBosses!, boss => boss.Id == id);
        var letter = Assert.Single(Me.InboxMessages!, static message => message.Title == "Paper Dragon: your share");
        Assert.Single(letter.Rewards, static reward => reward.Id == "gold");
    }

    [Fact]
    public void A_boss_that_a_release_lacks_pays_when_a_later_one_has_it_again()
    {
        Poll();
        Defeat(Boss);
        Config.RaidBoss? dragon = null;
        _game.Server.Change(state => state.Config.RaidBosses.Remove(Dragon, out dragon));
        foreach (var isThere in new[] { false, true })
        {
            if (isThere) _game.Server.Change(state => state.Config.RaidBosses[Dragon] = dragon!);
            GoTo(_now.AddDays(9));
            Poll();
            Assert.Equal(isThere, Me.InboxMessages!.Exists(static message => message.Title == "Paper Dragon: your share"));
        }
    }

    [Theory]
    [InlineData(Dragon, Dragon)]
    [InlineData("raid_night_harp", "raid_night_harp")]
    [InlineData("raid_night_harp", "raid_night_timpani")]
    public void A_fight_goes_on_with_the_next_release_that_has_the_boss_and_its_series(string fought, string missing)
    {
        Poll();
        var boss = OwnBoss(fought);
        Strike(boss, boss.MaxHealth / 2);
        Config.RaidBoss? kind = null;
        Config.MultiBoss? series = null;
        _game.Server.Change(state =>
        {
            state.Config.RaidBosses.Remove(missing, out kind);
            if (kind!.IsMultiBoss) state.Config.MultiBosses.Remove(Orchestra, out series);
        });
        foreach (var days in new[] { 0, 9 })
        {
            GoTo(_now.AddDays(days));
            Poll();
            Assert.DoesNotContain(Me.RaidBosses!, listed => listed.Id == boss.Id);
        }
        _game.Server.Change(state =>
        {
            state.Config.RaidBosses[missing] = kind!;
            if (series is not null) state.Config.MultiBosses[Orchestra] = series;
        });
        GoTo(_now.AddDays(9));
        Assert.True(Me.RaidBosses!.Find(listed => listed.Id == boss.Id)!.IsOngoing);
        Poll();
        boss = Assert.Single(Me.RaidBosses!, listed => listed.Id == boss.Id);
        Assert.Equal(boss.MaxHealth / 2, boss.CurrentHealthAsDouble, 1.0);
        Assert.True(boss.IsOngoing);
    }

    [Fact]
    public void Bosses_are_deleted_a_week_after_their_escape()
    {
        Poll();
        var old = Boss.Id;
        GoTo(_now + TimeSpan.FromDays(14));
        Poll();
        _game.Server.Change(state => Assert.Null(state.FindShared<SharedRaidBoss>(old)));
        Assert.DoesNotContain(Me.RaidBosses!, boss => boss.Id == old);
    }

    /// <summary>Changes the time. Sessions don't last for days.</summary>
    private void GoTo(DateTime time)
    {
        _now = time;
        _game.SignIn();
    }

    private void Poll() => _game.Send(new RBListRequest());

    private static RBBattleStartRequest Start(RaidBoss boss) => new(boss.Id, isPowerAttack: false) { TeamIndex = 0, GroupIndex = 0 };

    private void UseHeroes(int skip) => _game.Change(player => player.Profile.TeamGroups![0].Teams[0].HeroIds = [.. player.Heroes.Keys.Skip(skip).Take(4)]);

    private void Defeat(RaidBoss boss) => Strike(boss, boss.MaxHealth * 2);

    private void Strike(RaidBoss boss, double damage)
    {
        var start = _game.Send(Start(boss));
        _now += TimeSpan.FromSeconds(2);
        _game.Send(AttackOf(start.BattleInstanceId, damage));
    }

    private static void LetStrangerWin(string id, GameState state) => LetStrangerStrike(id, 1, state);

    /// <param name="share">The part of the boss's remaining health that the stranger takes.</param>
    private static void LetStrangerStrike(string id, double share, GameState state)
    {
        var (shared, stranger) = (state.FindShared<SharedRaidBoss>(id)!, state.Create().Card);
        shared.Participants.Add(new(stranger, battles: 1, rallied: false));
        shared.Strike(stranger, share * shared.Boss.CurrentHealthAsDouble, "", state.UnixSeconds);
    }

    /// <summary>Returns an attack with the ledger that proves it.</summary>
    private static RBBattleAttackRequest AttackOf(string battle, double damage) => new(battle)
    {
        DamageAsDouble = damage,
        ProofOfWork = new([new(0) { NewGame = new(battle, []) }, new(0) { MatchList = new([]) },
            new(0) { HeroAttack = new(0, 0, 1, 1) { AttackPoints = damage } }]),
    };
}
