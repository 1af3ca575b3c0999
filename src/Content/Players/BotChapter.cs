using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>Adds bots: simulated players who help in missions, accept friendships, live in guilds and fill lists.</summary>
public abstract class BotChapter : Chapter
{
    /// <summary>The level from which bots own heroes that are rare from the beginning.</summary>
    protected const int RareHeroLevel = 24;

    protected static readonly string[] CommonHeroes =
    [
        "r1_fire_seer", "r2_earth_warden", "r1_water_mage", "r2_light_zealot", "r1_dark_moth", "r2_fire_warden", "r1_earth_nomad", "r2_water_warden",
        "r1_light_guardian", "r2_dark_warden",
    ];

    protected static readonly string[] AllHeroes = [.. CommonHeroes, "r4_fire_artificer", "r4_earth_elder", "r4_water_tamer", "r4_light_duellist",
        "r4_dark_herald"];

    /// <summary>The order in which bots get relics.</summary>
    private static readonly string[] Relics = ["button_shield", "music_box", "glass_marble", "snow_globe", "brass_key", "bent_spoon", "spinning_top"],
        DefenceRelics = ["safety_curtain", "trapdoor"];

    private static readonly Dictionary<string, string> Skins = new()
    {
        ["r2_fire_warden"] = "frost", ["r1_earth_nomad"] = "autumn", ["r1_dark_moth"] = "luna", ["r4_dark_herald"] = "ember", ["r4_water_tamer"] = "coral",
        ["r4_light_duellist"] = "gala",
    };

    private const int TeamSize = 5, FirstEvolution = 30, SecondEvolution = 48, SkinEvery = 3, VipEvery = 6;

    private static readonly DateTime FirstDay = new(2024, 3, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <param name="level">The leader's level, from 1. The player's rank follows from it.</param>
    /// <param name="heroes">The team, beginning with the leader. Others fill it up.</param>
    protected Voice Bot(string id, string name, string motto, string location, int level, params string[] heroes)
    {
        var (index, rank) = (Rules.Bots.Count, RankFor(level));
        var pool = level < RareHeroLevel ? CommonHeroes : AllHeroes;
        var team = heroes.Concat(Enumerable.Range(0, pool.Length).Select(place => pool[(index + 4 * place) % pool.Length])).Distinct().Take(TeamSize).ToArray();
        var joined = DateTimeUTC.FromDateTime(FirstDay.AddDays(9 * index));
        var bot = Players.WithTeam(
            new Player
            {
                BasicInfo = new(id, name, DateTimeUTC.Epoc, 0, 1, "", "", false) { Created = joined },
                Stats = new(rank - 1, 20 + rank, 60, 0, 0, 0, 1, 0),
                Bio = new(location, motto, InvitationType.Allow),
                Currencies = new()
                {
                    [Currencies.Experience] = new(Currencies.Experience, 0, (Players.ExperienceFor(rank) + Players.ExperienceFor(rank + 1)) / 2, 0),
                },
                FeaturedHeroes = [.. team.Take(1 + index % 3), .. Enumerable.Repeat(ProfileConstants.EmptyString, TeamSize - 1 - index % 3)],
            }, level, team);
        foreach (var hero in bot.Heroes!.Values) hero.ConfigHeroId = FormAt(hero.Level, hero.ConfigHeroId);
        Equip(bot, rank, level, joined);
        if (index % SkinEvery == 0 && Skins.TryGetValue(team[0], out var costume)) Dress(bot, $"{team[0]}_{costume}", joined);
        if (index % VipEvery == 0) (bot.Stats!.VipLevel, bot.VipInfo) = (1 + index % 5, new(active: true, displayLapsed: false, displayActivate: false));
        CompleteMissions(bot, level, index);
        Rules.Bots.Add(bot);
        Told(motto);
        return new(this, id);
    }

    protected sealed record Voice(BotChapter Chapter, string Bot)
    {
        /// <summary>Adds lines that only this bot says in the chat. They have to fit as an answer to everything.</summary>
        public void Says(params string[] lines) => Chapter.Rules.Talk.Voices[Bot] = [.. lines.Select(Chapter.Told)];
    }

    /// <summary>Ranks grow slower than levels at first. Bots with the strongest heroes have the highest rank.</summary>
    private static int RankFor(int level) => level <= 44 ? Math.Max(1, (int)Math.Round(level / 1.45)) : 30 + (level - 44) * 30 / 19;

    private static string FormAt(int level, string hero) => level >= SecondEvolution ? $"{hero}_e2" : level >= FirstEvolution ? $"{hero}_e1" : hero;

    /// <summary>Gives the bot as many relics as its rank allows, and others for its defenders in guild wars.</summary>
    private void Equip(Player bot, int rank, int level, DateTimeUTC acquired)
    {
        List<string> relics = [.. Relics.Take(Players.RelicSlotsAt(rank))];
        bot.Relics = [];
        foreach (var relic in relics.Concat(DefenceRelics)) bot.Relics[relic] = new(relic, relic, xp: 0, level / 2, acquired);
        bot.TeamGroups![0].Teams[0].RelicIds = relics;
        bot.GuildWarDefenderTeamInfo = new([.. bot.Heroes!.Keys], [.. DefenceRelics]);
    }

    private static void Dress(Player bot, string skin, DateTimeUTC acquired)
    {
        bot.Skins = new() { [skin] = new(skin, acquired) };
        bot.Heroes![bot.LeaderHeroId!].Skin = skin;
    }

    /// <summary>Completes as much of the campaign as fits the level.</summary>
    private void CompleteMissions(Player bot, int level, int index)
    {
        (bot.CompletedMissionMoves, bot.HighestCompletedMissionIds) = ([], []);
        var missions = Campaign.Regions.SelectMany(region =>
            Data.RegionMissionIdsLookup[region].MissionIds.Select(id => (World: Campaign.WorldOf(region), Mission: Data.Missions[id]))).ToList();
        foreach (var (place, (world, mission)) in missions.Take(missions.Count * Math.Min(level, 50) / 50).Index())
        {
            bot.CompletedMissionMoves[mission.MissionId] = (place + index) % 4 == 0 ? mission.TwoStarMoveAmount : mission.ThreeStarMoveAmount;
            bot.HighestCompletedMissionIds[world] = mission.MissionId;
        }
    }
}
