using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>Players whom nobody plays. They lend their leaders, accept friendships and keep the lists from being empty.</summary>
public sealed class Bots : Chapter
{
    public override void Write()
    {
        Bot("bot_juniper", "Juniper Vale", rank: 8, "r1_fire_seer", level: 12, "I open the curtains.");
        Bot("bot_osric", "Osric Quill", rank: 14, "r1_earth_nomad", level: 20, "Slow and steady wins the scene.");
        Bot("bot_marisol", "Marisol Tide", rank: 5, "r1_water_mage", level: 8, "Always near the water.");
        Bot("bot_tobias", "Tobias Wick", rank: 21, "r1_light_guardian", level: 31, "Lamps lit since 1892.");
        Bot("bot_nocturne", "Nocturne", rank: 30, "r1_dark_moth", level: 44, "…");
    }

    private void Bot(string id, string name, int rank, string hero, int level, string motto) => Rules.Bots.Add(new Player
    {
        BasicInfo = new(id, name, DateTimeUTC.Epoc, 0, 1, "", "", false),
        Stats = new(rank - 1, 50, 60, 0, 0, 0, 1, 0),
        Bio = new("", motto, InvitationType.Allow),
        Heroes = new() { [hero] = new(hero, hero, 0, level - 1, DateTimeUTC.Epoc, 0) },
        LeaderHeroId = hero,
    });
}
