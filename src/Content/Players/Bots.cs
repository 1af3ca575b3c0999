using static QV.Content.Locations;

namespace QV.Content;

/// <summary>The bots with a character of their own. <see cref="Extras"/> adds the others.</summary>
public sealed class Bots : BotChapter
{
    private const int HelperLevelLead = 3;

    /// <summary>Runs after the chapters that add missions, which bots have completed.</summary>
    public override void Revise()
    {
        Rules.HelperLevelLead = HelperLevelLead;
        Bot("bot_juniper", "Juniper Vale", "I open the curtains.", StageDoor, level: 4, "r1_fire_seer", "r1_earth_nomad", "r1_water_mage");
        Bot("bot_osric", "Osric Quill", "Slow and steady wins the scene.", PromptBox, level: 7, "r1_earth_nomad", "r2_earth_warden", "r1_light_guardian", "r1_dark_moth");
        Bot("bot_marisol", "Marisol Tide", "Always near the water.", RainMachine, level: 8, "r1_water_mage", "r2_water_warden");
        Bot("bot_tobias", "Tobias Wick", "Lamps lit since 1892.", LampRoom, level: 31, "r1_light_guardian", "r2_light_zealot", "r2_fire_warden", "r1_fire_seer", "r1_earth_nomad");
        Bot("bot_clementine", "Clementine Snip", "I cut only paper.", Wardrobe, level: 12, "r1_earth_nomad", "r1_light_guardian");
        Bot("bot_balthazar", "Balthazar Plum", "Third row, seat seven.", CheapSeats, level: 20, "r1_dark_moth", "r1_fire_seer");
        Bot("bot_wilhelmina", "Wilhelmina Rook", "Never late for a matinee.", TicketBooth, level: 16, "r2_water_warden", "r1_water_mage", "r1_earth_nomad");
        Bot("bot_percival", "Percival Thatch", "Bring an umbrella.", RainMachine, level: 26, "r2_dark_warden", "r2_light_zealot", "r1_fire_seer");
        Bot("bot_isolde", "Isolde Marrow", "The understudy of everybody.", Wardrobe, level: 37, "r2_earth_warden", "r2_fire_warden", "r1_dark_moth", "r1_water_mage");
        Bot("bot_nocturne", "Nocturne", "…", FlyLoft, level: 44, "r1_dark_moth", "r4_dark_herald", "r2_dark_warden", "r4_water_tamer", "r2_light_zealot");
        Bot("bot_bramble", "Old Bramble", "In my day the moon was heavier.", PropRoom, level: 58, "r4_earth_elder", "r2_earth_warden");
        Bot("bot_dot", "Dot Cogsworth", "If it ticks, it is mine. If it doesn't, I fix it.", PropRoom, level: 49, "r4_fire_artificer", "r2_fire_warden");
        Bot("bot_wren", "Wren Tallow", "Small bird, big whistle.", LampRoom, level: 2, "r1_light_guardian", "r1_water_mage");
        Bot("bot_edgar", "Edgar Inkblot", "My reviews are honest, and mostly about the biscuits.", RoyalBox, level: 54, "r4_dark_herald", "r2_dark_warden");
        Bot("bot_pennyworth", "Pennyworth III", "The shield is a family matter.", RoyalBox, level: 40, "r1_light_guardian", "r4_light_duellist");
        Bot("bot_mirabelle", "Mirabelle Plume", "Every staircase is an entrance.", RoyalBox, level: 61, "r4_light_duellist", "r4_water_tamer");
        Bot("bot_ottilie", "Aunt Ottilie", "Have you eaten, dear?", StageDoor, level: 23, "r1_water_mage", "r1_earth_nomad");
        Bot("bot_bun", "Bartholomew Bun", "Baker by day. Dragon, second half, by night.", TicketBooth, level: 34, "r2_fire_warden", "r1_fire_seer");
        Bot("bot_tulip", "Sergeant Tulip", "Left, right, encore!", OrchestraPit, level: 46, "r2_earth_warden", "r4_fire_artificer");
        Bot("bot_mo", "Little Mo", "Not asleep. Resting my eyes.", Trapdoor, level: 10, "r1_dark_moth", "r1_light_guardian");
    }
}
