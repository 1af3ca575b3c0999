using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>Bots: simulated players who help in missions, accept friendships and fill lists.</summary>
public sealed class Bots : Chapter
{
    private const int HelperLevelLead = 3;

    public override void Write()
    {
        Rules.HelperLevelLead = HelperLevelLead;
        Bot("bot_juniper", "Juniper Vale", "I open the curtains.", rank: 3, level: 4, "r1_fire_seer", "r1_earth_nomad", "r1_water_mage");
        Bot("bot_osric", "Osric Quill", "Slow and steady wins the scene.", rank: 5, level: 7, "r1_earth_nomad", "r2_earth_warden", "r1_light_guardian", "r1_dark_moth");
        Bot("bot_marisol", "Marisol Tide", "Always near the water.", rank: 5, level: 8, "r1_water_mage", "r2_water_warden");
        Bot("bot_tobias", "Tobias Wick", "Lamps lit since 1892.", rank: 21, level: 31, "r1_light_guardian", "r2_light_zealot", "r2_fire_warden", "r1_fire_seer", "r1_earth_nomad");
        Bot("bot_clementine", "Clementine Snip", "I cut only paper.", rank: 8, level: 12, "r1_earth_nomad", "r1_light_guardian");
        Bot("bot_balthazar", "Balthazar Plum", "Third row, seat seven.", rank: 14, level: 20, "r1_dark_moth", "r1_fire_seer");
        Bot("bot_wilhelmina", "Wilhelmina Rook", "Never late for a matinee.", rank: 11, level: 16, "r2_water_warden", "r1_water_mage", "r1_earth_nomad");
        Bot("bot_percival", "Percival Thatch", "Bring an umbrella.", rank: 17, level: 26, "r2_dark_warden", "r2_light_zealot", "r1_fire_seer").DefendWith("safety_curtain");
        Bot("bot_isolde", "Isolde Marrow", "The understudy of everybody.", rank: 25, level: 37, "r2_earth_warden", "r2_fire_warden", "r1_dark_moth", "r1_water_mage").DefendWith("trapdoor");
        Bot("bot_nocturne", "Nocturne", "…", rank: 30, level: 44, "r1_dark_moth", "r4_dark_herald", "r2_dark_warden", "r4_water_tamer", "r2_light_zealot").DefendWith("safety_curtain", "trapdoor");
    }

    private BotBuilder Bot(string id, string name, string motto, int rank, int level, params string[] heroes)
    {
        var bot = Players.WithTeam(
            new Player
            {
                BasicInfo = new(id, name, DateTimeUTC.Epoc, 0, 1, "", "", false),
                Stats = new(rank - 1, 50, 60, 0, 0, 0, 1, 0),
                Bio = new("", motto, InvitationType.Allow),
                Currencies = new() { [Currencies.Experience] = new(Currencies.Experience, 0, Players.ExperienceFor(rank), 0) },
            }, level, heroes);
        Rules.Bots.Add(bot);
        return new(bot, level);
    }

    private sealed record BotBuilder(Player Player, int Level)
    {
        /// <summary>Equips the bot's defenders in guild wars with relics.</summary>
        public void DefendWith(params string[] relics)
        {
            Player.Relics = [];
            foreach (var relic in relics) Player.Relics.Add(relic, new(relic, relic, xp: 0, Level / 2, DateTimeUTC.Epoc));
            Player.GuildWarDefenderTeamInfo = new([], [.. relics]);
        }
    }
}
