using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Tests;

/// <summary>Sends what the game's own client never would: foreign, repeated and damaged requests about teams and sales.</summary>
public sealed class HostileRequestTests : IDisposable
{
    private readonly TestGame _game = TestGame.Start();
    private readonly IDisposable _entered;

    private static Profile.Player Me => ProfileManager.Player;
    private static Data Data => ConfigManager.Data;
    private static List<string> Heroes => [.. Me.Heroes!.Keys];
    private static long Gold => Me.Currencies!["gold"].Amount;

    public HostileRequestTests() => _entered = _game.World.Enter();

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
    }

    /// <summary>Returns a copy of the player's teams.</summary>
    private static List<TeamGroup> Teams() =>
        [.. Me.TeamGroups!.Select(static group => new TeamGroup(group.Display, [.. group.Teams.Select(static team => team.Clone())], []))];

    public static TheoryData<string, Action<List<TeamGroup>>> ForeignTeams => new()
    {
        { "no group", static groups => groups.Clear() },
        { "one group more", static groups => groups.Add(new("2", [], [])) },
        { "one team more", static groups => groups[0].Teams.Add(new(5, "", [], [])) },
        { "six heroes", static groups => groups[0].Teams[0].HeroIds.Add("empty") },
        { "seven relics", static groups => groups[0].Teams[0].RelicIds = [.. Enumerable.Repeat("empty", 7)] },
        { "a novel for a name", static groups => groups[0].Teams[0].Display = new('a', 10_000) },
        { "a letter with countless accents", static groups => groups[0].Teams[0].Display = "a" + new string('\u0301', 10_000) },
    };

    [Theory, MemberData(nameof(ForeignTeams))]
    public void Teams_that_the_player_does_not_have_are_refused(string what, Action<List<TeamGroup>> change)
    {
        var (teams, before) = (Teams(), Me.TeamGroups![0].Teams[0].HeroIds.ToList());
        change(teams);
        Assert.True(_game.Refusal(new EquipTeamGroupsRequest(teams)) is not null, what);
        _game.Poll();
        Assert.Equal(before, Me.TeamGroups![0].Teams[0].HeroIds);
    }

    [Fact]
    public void Slots_only_keep_what_the_player_owns_once_and_has_unlocked()
    {
        _game.Change(static player => player.Grant([new("star_lantern", LootItemType.Relic, 0)]));
        var (teams, heroes) = (Teams(), Heroes);
        teams[0].Display = "Mine";
        teams[0].LastUsedSituations = ["nowhere"];
        teams[0].Teams[1].HeroIds = [heroes[0], "stranger", heroes[0], ""];
        // Players of the first rank have no slot for relics.
        teams[0].Teams[1].RelicIds = [Me.Relics!.Keys.Single()];
        _game.Send(new EquipTeamGroupsRequest(teams));

        var group = Me.TeamGroups![0];
        Assert.Equal([heroes[0], "empty", "empty", "empty", "empty"], group.Teams[1].HeroIds);
        Assert.Equal(Enumerable.Repeat("empty", Profile.Team.RelicCount), group.Teams[1].RelicIds);
        Assert.Equal(("1", 0), (group.Display, group.LastUsedSituations.Count));
    }

    [Fact]
    public void An_emoji_counts_as_one_letter_of_a_name()
    {
        var (teams, name) = (Teams(), string.Concat(Enumerable.Repeat("🦊", Data.Settings.PlayerDisplayMaxLength)));
        teams[0].Teams[0].Display = name;
        _game.Send(new EquipTeamGroupsRequest(teams));
        Assert.Equal(name, Me.TeamGroups![0].Teams[0].Display);
    }

    [Fact]
    public void A_name_from_the_time_of_a_higher_limit_does_not_block_the_teams()
    {
        var name = new string('a', Data.Settings.PlayerDisplayMaxLength + 1);
        _game.Change(player => player.Profile.TeamGroups![0].Teams[0].Display = name);
        _game.Poll();
        var (teams, hero) = (Teams(), Heroes[1]);
        teams[0].Teams[0].HeroIds = [hero];
        _game.Send(new EquipTeamGroupsRequest(teams));
        Assert.Equal((name, hero), (Me.TeamGroups![0].Teams[0].Display, Me.TeamGroups[0].Teams[0].HeroIds[0]));
    }

    [Fact]
    public void A_sale_with_a_stranger_sells_nobody()
    {
        var (heroes, gold) = (Heroes, Gold);
        Assert.NotNull(_game.Refusal(new GroupSellHeroRequest([heroes[1], "stranger"])));
        Assert.NotNull(_game.Refusal(new GroupSellHeroRequest(heroes)));
        _game.Poll();
        Assert.Equal((heroes.Count, gold), (Heroes.Count, Gold));
    }

    [Fact]
    public void Nothing_is_sold_twice()
    {
        var (hero, gold) = (Me.Heroes!.Values.Last(), Gold);
        long price = hero.Sell;
        _game.Send(new GroupSellHeroRequest([hero.HeroId, hero.HeroId]));
        Assert.NotNull(_game.Refusal(new GroupSellHeroRequest([hero.HeroId])));

        var scroll = Data.Scrolls.Values.First();
        _game.Change(player => player.Grant([new("star_lantern", LootItemType.Relic, 0), new(scroll.ScrollId, LootItemType.Scroll, 2)]));
        var relic = Me.Relics!.Values.Single();
        price += relic.Sell + scroll.SellAtAmount(2);
        _game.Send(new GroupSellRelicRequest([relic.RelicId, relic.RelicId]));
        Assert.NotNull(_game.Refusal(new GroupSellRelicRequest([relic.RelicId])));
        foreach (var amounts in new long[][] { [3], [-1], [0], [1, 1], [long.MaxValue] })
            Assert.NotNull(_game.Refusal(new GroupSellScrollRequest([scroll.ScrollId], [.. amounts])));
        _game.Send(new GroupSellScrollRequest([scroll.ScrollId, scroll.ScrollId], [1, 1]));
        Assert.NotNull(_game.Refusal(new GroupSellScrollRequest([scroll.ScrollId], [1])));
        Assert.Equal(gold + price, Gold);
    }

    [Fact]
    public void Dust_is_paid_once()
    {
        var skin = Data.Skins.Values.First();
        var before = Me.Currencies![skin.DustCurrencyId].Amount;
        _game.Change(player => player.Grant([new(skin.SkinId, LootItemType.Skin, 1), new(skin.SkinId, LootItemType.Skin, 1)]));
        Assert.Single(_game.Send(new AutoDustClaimRequest()).Results);
        Assert.Empty(_game.Send(new AutoDustClaimRequest()).Results);
        Assert.Equal(before + skin.DustAmount, Me.Currencies![skin.DustCurrencyId].Amount);
    }

    [Fact]
    public void A_featured_hero_who_leaves_keeps_the_others_in_their_places()
    {
        var heroes = Heroes;
        Assert.NotNull(_game.Refusal(new FeaturedHeroesEquipRequest([.. Enumerable.Repeat("empty", 6)])));
        _game.Send(new FeaturedHeroesEquipRequest([heroes[1], "stranger", heroes[2], heroes[1]]));
        Assert.Equal([heroes[1], "empty", heroes[2], "empty", "empty"], Me.FeaturedHeroes);
        _game.Send(new GroupSellHeroRequest([heroes[1]]));
        Assert.Equal(["empty", "empty", heroes[2], "empty", "empty"], Me.FeaturedHeroes);
    }
}
