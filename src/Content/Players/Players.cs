using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>The profile of new players, the unlocks of each rank, and suggestions for names.</summary>
public sealed class Players : Chapter
{
    private const int Ranks = 60, Teams = 5, FeaturedHeroes = 5, FirstFriendsRank = 2;

    /// <summary>The ranks that unlock another slot for relics, gambits or scrolls.</summary>
    private static readonly int[] RelicRanks = [4, 7, 10, 14, 18], GambitRanks = [12], ScrollRanks = [6, 12, 20];

    /// <summary>The ranks that unlock another team, and another group of teams.</summary>
    private static readonly int[] TeamRanks = [20, 32, 44, 56], GroupRanks = [28, 52];

    /// <summary>What later ranks bring, when most slots are open: costumes for heroes that everybody has, and relics.</summary>
    private static readonly Dictionary<int, Reward> Presents = new()
    {
        [22] = Costume("r1_earth_nomad_autumn"), [24] = Relic("clockwork_mouse"), [26] = Costume("r2_fire_warden_meadow"), [30] = Costume("r1_dark_moth_luna"),
        [34] = Relic("spinning_top"), [36] = Costume("r2_fire_warden_honey"), [38] = Relic("brass_key"), [40] = Costume("r2_fire_warden_frost"),
        [42] = Relic("jack_in_the_box"), [46] = Costume("r4_light_duellist_gala"), [48] = Relic("puppet_cross"), [50] = Costume("r4_dark_herald_ember"),
        [54] = Costume("r4_water_tamer_coral"), [58] = Relic("thimble_crown"), [60] = Costume("r2_fire_warden_wisp"),
    };

    public override void Write()
    {
        for (var rank = 1; rank <= Ranks; rank++)
        {
            Data.PlayerLevelCurve.Add(Members.Complete(new PlayerLevelCurve
            {
                Level = rank - 1, Xp = ExperienceFor(rank), Display = $"{rank}", MaxFriends = 20 + rank, MaxStamina = 30 + rank / 2, MaxTeams = Teams + TeamRanks.Count(first => rank >= first), MaxGroups = 1 + GroupRanks.Count(first => rank >= first),
                MaxRelicsPerTeam = RelicSlotsAt(rank), MaxGambitsPerTeam = GambitRanks.Count(first => rank >= first), MaxScrollsPerTeam = ScrollRanks.Count(first => rank >= first),
            }));
            if (rank > 1) Rules.RankRewards[rank - 1] = [Currency(Currencies.Gold, 100 * rank)];
            if (Presents.TryGetValue(rank, out var present)) Rules.RankRewards[rank - 1].Insert(0, present);
        }

        // Clients count ranks from 0.
        (Data.RelicUnlockRanks, Data.GambitUnlockRanks, Data.ScrollUnlockRanks) = (FromZero(RelicRanks), FromZero(GambitRanks), FromZero(ScrollRanks));

        Rules.NewPlayer = Newcomer("r2_fire_warden", "r1_earth_nomad", "r1_water_mage", "r1_light_guardian", "r1_dark_moth");
        (Rules.FirstFriends, Rules.FirstFriendsRank) = (["bot_juniper", "bot_osric", "bot_marisol"], FirstFriendsRank);
        Rules.FirstNames = ["Paper", "Velvet", "Copper", "Lantern", "Acorn", "Ribbon", "Thimble", "Ember", "Moon", "Ink"];
        Rules.LastNames = ["Fox", "Heron", "Otter", "Wren", "Badger", "Moth", "Hare", "Finch", "Newt", "Owl"];
        (Rules.RefusedNames, Rules.RefusedWords) = (["admin", "moderator", "vantorial"], ["fuck", "shit", "cunt", "nazi"]);
    }

    private static Reward Costume(string skin) => new(skin, LootItemType.Skin, 1);

    private static List<int> FromZero(int[] ranks) => [.. ranks.Select(static rank => rank - 1)];

    internal static int RelicSlotsAt(int rank) => RelicRanks.Count(first => rank >= first);

    internal static int ExperienceFor(int rank) => 15 * rank * (rank - 1);

    /// <summary>Gives a player these heroes as the first team. The first one is the leader.</summary>
    /// <param name="level">The leader's level, from 1. The others are slightly lower.</param>
    internal static Player WithTeam(Player player, int level, params string[] heroes)
    {
        player.Heroes = [];
        foreach (var (place, hero) in heroes.Index()) player.Heroes.Add(hero, new(hero, hero, xp: 0, Math.Max(0, level - 1 - 2 * place), DateTimeUTC.Epoc, 0));
        player.LeaderHeroId = heroes[0];
        player.TeamGroups = [new("1", [.. Enumerable.Range(0, Teams).Select(index => new Team(index, "", index == 0 ? [.. heroes] : [], []) { GroupIndex = 0 })], [])];
        return player;
    }

    private static Player Newcomer(params string[] heroes) => WithTeam(
        new Player
        {
            Stats = new(level: 0, maxFriends: 21, maxHeroes: 60, maxRelicsPerTeam: 0, maxScrollsPerTeam: 0, giftsSent: 0, consecutiveDaysOnline: 1, vipLevel: 0),
            HeroMaxUpgrade = new(5, Currencies.Gems, 20),
            VipInfo = new(active: false, displayLapsed: false, displayActivate: false),
            GdprPreferences = new(disableSharingPersonalInfoToThirdParties: true, disablePersonalizedAds: true),
            Bio = new("", "", InvitationType.Allow),
            Preferences = new(lastUsedTeamIndex: 0) { LastUsedGroupIndex = 0 },
            FeaturedHeroes = [heroes[0], .. Enumerable.Repeat(ProfileConstants.EmptyString, FeaturedHeroes - 1)],
            TestBuckets = [],
        }, level: 1, heroes);
}
