using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

/// <summary>A release may lack something that players have, and the next one may have it again.</summary>
public sealed class ReleaseGapTests : IDisposable
{
    private const string Hero = "r2_fire_warden", Skin = "r4_water_tamer_coral", Shard = "shard_r1_dark_moth_luna", Relic = "button_shield",
        Errand = "fetch_props", Pass = "thirty_nights";

    /// <summary>The raid bosses of the weekend are there too.</summary>
    private DateTime _now = new(2026, 1, 10, 12, 0, 0, DateTimeKind.Utc);

    private readonly TestGame _game;

    public ReleaseGapTests()
    {
        _game = new(now: _now);
        _game.Server.Clock.Source = () => _now;
        _game.SignIn();
    }

    public void Dispose() => _game.Dispose();

    private static Profile.Player Me => ProfileManager.Player;

    [Theory]
    [InlineData(nameof(Data.Heroes), Hero)]
    [InlineData(nameof(Data.Relics), Relic)]
    [InlineData(nameof(Data.Skins), Skin)]
    [InlineData(nameof(Data.Catalysts), Shard)]
    [InlineData(nameof(Data.Currencies), "raid_tickets")]
    [InlineData(nameof(Data.InboxCampaigns), "first_week")]
    [InlineData(nameof(Data.AllyMissions), Errand)]
    [InlineData(nameof(Data.TutorialStates), "guild_1_wait")]
    [InlineData(nameof(Data.Missions), "moonlit_meadow_2")]
    [InlineData(nameof(Data.RaidBosses), "raid_paper_dragon")]
    [InlineData(nameof(Data.RaidBosses), "raid_night_bass")]
    public void What_a_release_lacks_returns_to_its_place_each_time(string table, string id)
    {
        _game.Change(GiveEverything);
        var before = Belongings();
        Assert.Contains(id, before);
        for (var i = 0; i < 2; i++)
        {
            var restore = Remove(table, id);
            Assert.DoesNotContain(id, Belongings());
            restore();
            Assert.Equal(before, Belongings());
        }
    }

    [Fact]
    public void What_the_release_lacks_when_it_is_won_or_claimed_comes_once_with_one_that_has_it()
    {
        _game.Change(static player =>
        {
            player.SendLetter("from_quill", [new Reward(Relic, LootItemType.Relic, 0), new("gems", LootItemType.Currency, 5)]);
            player.AllyMissions[Errand] = new(Errand, inProgress: true, player.Game.Time)
            {
                Ally = player.Game.Bots.First().Card, Rewards = [new(Relic, LootItemType.Relic, 0)],
            };
        });
        var (gems, relics) = (_game.AmountOf("gems"), Me.Relics!.Count);
        var restore = Remove(nameof(Data.Relics), Relic);
        for (var i = 0; i < 2; i++)
        {
            _game.Send(new ClaimAllInboxMessagesRequest { InboxMessageId = Me.InboxMessages!.ConvertAll(static letter => letter.Id) });
            _game.Send(new ClaimAllyMissionRequest(Errand, thankAlly: false));
        }
        _game.Change(static player => Assert.Null(player.Grant(new Reward(Relic, LootItemType.Relic, 0))));
        Assert.Equal((gems + 5, relics), (_game.AmountOf("gems"), Me.Relics.Count));

        for (var i = 0; i < 2; i++)
        {
            restore();
            Assert.Equal((gems + 5, relics + 3), (_game.AmountOf("gems"), Me.Relics.Count));
            restore = Remove(nameof(Data.Relics), Relic);
        }
    }

    [Fact]
    public void The_last_star_of_a_region_pays_once_although_the_release_lacks_the_mission_when_it_is_won()
    {
        var region = ConfigManager.Data.Regions["moonlit_meadow"];
        var missions = ConfigManager.Data.RegionMissionIdsLookup[region.RegionId].MissionIds;
        foreach (var mission in missions.SkipLast(1)) Win(mission);
        var gems = _game.AmountOf(region.RewardCurrencyId);
        var restore = Remove(nameof(Data.Missions), missions[^1]);
        Win(missions[^1]);
        Assert.Equal(gems, _game.AmountOf(region.RewardCurrencyId));
        restore();
        Win(missions[^1]);
        Assert.Equal(gems + region.RewardCurrencyAmount, _game.AmountOf(region.RewardCurrencyId));

        void Win(string mission) => _game.Change(player => player.Missions.Win(new() { MissionId = mission, MissionWaves = [] }, moves: 1));
    }

    [Fact]
    public void A_release_can_give_the_last_star_of_a_region()
    {
        var region = ConfigManager.Data.Regions["moonlit_meadow"];
        var last = ConfigManager.Data.Missions[ConfigManager.Data.RegionMissionIdsLookup[region.RegionId].MissionIds[^1]];
        var gems = _game.AmountOf(region.RewardCurrencyId);
        _game.Change(player =>
        {
            foreach (var mission in player.Game.Config.RegionMissionIdsLookup[region.RegionId].MissionIds)
                player.Missions.Win(new() { MissionId = mission, MissionWaves = [] }, moves: mission == last.MissionId ? last.ThreeStarMoveAmount + 1 : 1);
        });
        Assert.Equal(gems, _game.AmountOf(region.RewardCurrencyId));
        // It counts the gems, and its condition compares heroes.
        _game.Change(static player =>
        {
            player.Game.Rules.Quests["first_light"] = new(QuestType.CurrencyEarn, [], 0, false, false);
            player.Game.Config.Quests["first_light"].Gate2 = new() { CraftingRecipe = new(["evolve_r1_fire_seer"], CraftingRecipeGateMode.Craftable) };
        });
        for (var i = 0; i < 2; i++)
        {
            _game.Change(player =>
            {
                player.Game.Config.Missions[last.MissionId].ThreeStarMoveAmount++;
                player.Notes.ContentDigest = 0;
            });
            Assert.Equal(gems + region.RewardCurrencyAmount, _game.AmountOf(region.RewardCurrencyId));
        }
    }

    [Fact]
    public void A_region_pays_again_for_the_stars_of_missions_that_a_release_adds()
    {
        var region = ConfigManager.Data.Regions["moonlit_meadow"];
        var gems = _game.AmountOf(region.RewardCurrencyId);
        var added = "";
        _game.Change(player =>
        {
            var missions = player.Game.Config.RegionMissionIdsLookup[region.RegionId].MissionIds;
            added = missions[^1];
            missions.Remove(added);
            foreach (var mission in missions) Win(player, mission);
        });
        Assert.Equal(gems + region.RewardCurrencyAmount, _game.AmountOf(region.RewardCurrencyId));
        _game.Change(player => player.Game.Config.RegionMissionIdsLookup[region.RegionId].MissionIds.Add(added));
        _game.Change(player => Win(player, added));
        Assert.Equal(gems + 2 * region.RewardCurrencyAmount, _game.AmountOf(region.RewardCurrencyId));

        static void Win(Server.Player player, string mission) => player.Missions.Win(new() { MissionId = mission, MissionWaves = [] }, moves: 1);
    }

    [Fact]
    public void A_loot_box_opens_again_for_what_a_release_lacked()
    {
        const string box = "cabinet_1";
        _game.Change(static player =>
        {
            LootBoxes.Leave(player, box, 0, static stock => stock.GroupId != "cabinet_main");
            LootBoxes.Leave(player, box, 1, static stock => stock.GroupId == "cabinet_main");
        });
        var best = default(LootBoxStock)!;
        _game.Change(player =>
        {
            var contents = player.Game.Rules.LootBoxes[box].Contents;
            best = contents[0];
            contents.Remove(best);
        });
        _game.Poll();
        Assert.Equal(LootBoxStatus.Completed, Me.LootBoxes![box].Status);
        _game.Change(player => player.Game.Rules.LootBoxes[box].Contents.Insert(0, best));
        _game.Poll();
        Assert.Equal((LootBoxStatus.Active, 1), (Me.LootBoxes[box].Status, Me.LootBoxes[box].AllRemaining()));

        _game.Change(static player => LootBoxes.Draw(player, box, player.Profile.LootBoxes![box].AllRemaining()));
        _game.Change(player => player.Game.Rules.LootBoxes[box].Contents.Add(new("cabinet_small", 1, new("gems", LootItemType.Currency, 1))));
        _game.Poll();
        Assert.Equal(LootBoxStatus.Completed, Me.LootBoxes[box].Status);
    }

    [Fact]
    public void A_hero_who_returns_leaves_a_place_to_the_one_who_has_it_now()
    {
        var (hero, team) = (Me.LeaderHeroId!, Me.TeamGroups![0].Teams[0].HeroIds);
        var restore = Remove(nameof(Data.Heroes), Me.Heroes![hero].ConfigHeroId);
        Assert.Equal(["empty", .. team.Skip(1)], Me.TeamGroups[0].Teams[0].HeroIds);
        var groups = Me.TeamGroups.ConvertAll(static group => group.Clone());
        groups[0].Teams[0].HeroIds = [team[1], "empty", .. team.Skip(2)];
        _game.Send(new EquipTeamGroupsRequest(groups));
        restore();
        Assert.Contains(hero, Me.Heroes.Keys);
        Assert.Equal((team[1], "empty", team[1]), (Me.TeamGroups[0].Teams[0].HeroIds[0], Me.TeamGroups[0].Teams[0].HeroIds[1], Me.LeaderHeroId));
    }

    [Fact]
    public void A_pass_that_a_release_lacks_for_some_nights_pays_all_of_them()
    {
        _game.Change(static player => Deliveries.Deliver(player.Game.Config.StoreProducts[Pass], player));
        var (gems, restore) = (_game.AmountOf("gems"), default(Action)!);
        for (var night = 0; night < 45; night++)
        {
            if (night == 5) restore = Remove(nameof(Data.StoreProducts), Pass);
            if (night == 15) restore();
            if (night is < 5 or >= 15) Assert.InRange(Me.RecurringProducts![Pass].EndTime.ToDateTime(), DateTime.MinValue, _now.AddDays(30));
            _game.Send(new ClaimPurchasedItemRequest(Pass));
            _now += TimeSpan.FromDays(1);
            _game.SignIn();
        }
        Assert.Equal(gems + 30 * 6, _game.AmountOf("gems"));
    }

    /// <summary>Earlier versions kept them in a profile of their own.</summary>
    [Fact]
    public void Heroes_that_an_earlier_version_has_set_aside_are_read()
    {
        Profile.Player former = new() { Heroes = new() { ["a"] = new("a", Hero, 0, 3, DateTimeUTC.Epoc, 0) }, Relics = [] };
        var read = Stored.Read(Stored.Write(former), new RetiredItems());
        Assert.Equal((Hero, 3, 0), (read.Heroes["a"].ConfigHeroId, read.Heroes["a"].Level, read.Rewards.Count));
    }

    private static void GiveEverything(Server.Player player)
    {
        var (profile, game) = (player.Profile, player.Game);
        var hero = player.Grant(new Reward(Hero, LootItemType.Hero, 3))!.ProfileId!;
        var relic = player.Grant(new Reward(Relic, LootItemType.Relic, 0))!.ProfileId!;
        player.Grant(new Reward(Skin, LootItemType.Skin, 1));
        player.Heroes[hero].Skin = Skin;
        var teams = profile.TeamGroups![0].Teams;
        (teams[0].HeroIds[0], teams[1].RelicIds[2], profile.LeaderHeroId) = (hero, relic, hero);
        (profile.FeaturedHeroes, profile.GuildWarDefenderTeamInfo) = (["empty", hero], new(["empty", hero], [relic]));

        List<Reward> presents =
        [
            new("gems", LootItemType.Currency, 1), new("raid_tickets", LootItemType.Currency, 2), new(Hero, LootItemType.Hero, 1),
            new(Relic, LootItemType.Relic, 0), new(Skin, LootItemType.Skin, 1), new(Shard, LootItemType.Catalyst, 4),
            new("first_week", LootItemType.InboxCampaign, 1),
        ];
        player.SendLetter("from_quill", presents);
        player.AllyMissions[Errand] = new(Errand, inProgress: true, game.Time)
        {
            Ally = game.Bots.First().Card, Rewards = presents.ConvertAll(static present => present.Copy()),
        };
        profile.TutorialStates = ["guild_1_wait", "linkaccount_2_prompt"];
        foreach (var mission in new[] { "moonlit_meadow_1", "moonlit_meadow_2" })
            player.Missions.Win(new() { MissionId = mission, MissionWaves = [] }, moves: 9);
        player.UpdateRaidBosses();
    }

    /// <summary>Removes an entry from the server's configuration, as a new release does.</summary>
    /// <returns>Adds it again.</returns>
    private Action Remove(string table, string id)
    {
        var entry = default(object);
        Release(entries =>
        {
            entry = entries[id];
            entries.Remove(id);
        });
        return () => Release(entries => entries[id] = entry);

        void Release(Action<IDictionary> change) => _game.Change(player =>
        {
            change((IDictionary)player.Game.Config[table]!);
            player.Notes.ContentDigest = 0;
        });
    }

    /// <summary>Describes what the client shows, apart from the order.</summary>
    private static string Belongings() => string.Join('\n', new[]
    {
        Me.Heroes!.Values.Select(static hero => $"hero {hero.HeroId} {hero.ConfigHeroId} in {hero.Skin}"),
        Me.Relics!.Values.Select(static relic => $"relic {relic.RelicId} {relic.ConfigRelicId}"),
        Me.TeamGroups![0].Teams.Select(static team => $"team {team.TeamIndex}: {string.Join(' ', team.HeroIds.Concat(team.RelicIds))}"),
        [$"leader {Me.LeaderHeroId}", $"featured {string.Join(' ', Me.FeaturedHeroes!)}"],
        [$"defenders {string.Join(' ', Me.GuildWarDefenderTeamInfo!.HeroIds.Concat(Me.GuildWarDefenderTeamInfo.RelicIds))}"],
        Me.InboxMessages!.SelectMany(static letter => letter.Rewards).Select(static reward => $"letter {reward}"),
        Me.AllyMissions!.SelectMany(static mission => mission.Value.Rewards!.Select(reward => $"ally {mission.Key} {reward}")),
        Me.TutorialStates!.Select(static lesson => $"lesson {lesson}"),
        Me.HighestCompletedMissionIds!.Values.Select(static mission => $"furthest mission {mission}"),
        Me.RaidBosses!.Select(static boss => $"boss {boss.Id} {boss.ConfigId}"),
        Me.MultiBosses!.Select(static series => $"series {string.Join(' ', series.RaidBosses)}"),
    }.SelectMany(static lines => lines).Order(StringComparer.Ordinal));
}
