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
        Bot("bot_juniper", "Juniper Vale", "I open the curtains.", StageDoor, level: 4, "r1_fire_seer", "r1_earth_nomad", "r1_water_mage")
            .Says("The curtain says hello. It does that by falling on people.", "I know three ropes and one secret.");
        Bot("bot_osric", "Osric Quill", "Slow and steady wins the scene.", PromptBox, level: 7, "r1_earth_nomad", "r2_earth_warden", "r1_light_guardian",
            "r1_dark_moth")
            .Says("Let me think about that. … Yes.", "I have written it down. In ink, so it must be true.");
        Bot("bot_marisol", "Maribel Tide", "Always near the water.", RainMachine, level: 8, "r1_water_mage", "r2_water_warden")
            .Says("Ask the tide. It brings everything back.", "Splash!");
        Bot("bot_tobias", "Tobias Wick", "Lamps lit since 1892.", LampRoom, level: 31, "r1_light_guardian", "r2_light_zealot", "r2_fire_warden",
            "r1_fire_seer", "r1_earth_nomad")
            .Says("In 1892 we did that with one lamp, and uphill.", "Wait, I will light you one.");
        Bot("bot_clementine", "Clementine Snip", "I cut only paper.", Wardrobe, level: 12, "r1_earth_nomad", "r1_light_guardian")
            .Says("Snip, snip. Problem solved.", "Careful, that is a fold line.");
        Bot("bot_balthazar", "Balthazar Plum", "Third row, seat seven.", CheapSeats, level: 20, "r1_dark_moth", "r1_fire_seer")
            .Says("From the third row it looked very convincing.", "Bravo! And now sit down, I can't see anything.");
        Bot("bot_wilhelmina", "Wilhelmina Rook", "Never late for a matinee.", TicketBooth, level: 16, "r2_water_warden", "r1_water_mage", "r1_earth_nomad")
            .Says("You are four minutes late. I have counted them.", "That was the second bell. You have until the third.");
        Bot("bot_percival", "Percival Thatch", "Bring an umbrella.", RainMachine, level: 26, "r2_dark_warden", "r2_light_zealot", "r1_fire_seer")
            .Says("It will rain. It always does when somebody says that.", "Take my umbrella. Take both.");
        Bot("bot_isolde", "Isolde Marrow", "The understudy of everybody.", Wardrobe, level: 37, "r2_earth_warden", "r2_fire_warden", "r1_dark_moth",
            "r1_water_mage")
            .Says("I could say that too. In your voice.", "Last Tuesday I was you. You were great.");
        Bot("bot_nocturne", "Nocturne", "…", FlyLoft, level: 44, "r1_dark_moth", "r4_dark_herald", "r2_dark_warden", "r4_water_tamer", "r2_light_zealot")
            .Says("…", "… no.");
        Bot("bot_bramble", "Old Bramble", "In my day the moon was heavier.", PropRoom, level: 58, "r4_earth_elder", "r2_earth_warden")
            .Says("In my day the dragons were politer.", "Sit down, young twig, this will take a while.");
        Bot("bot_dot", "Dot Cogsworth", "If it ticks, it is mine. If it doesn't, I fix it.", PropRoom, level: 49, "r4_fire_artificer", "r2_fire_warden")
            .Says("Have you tried turning it upside down?", "It ticks! Everybody out! No, wait, that is my lunch.");
        Bot("bot_wren", "Wren Tallow", "Small bird, big whistle.", LampRoom, level: 2, "r1_light_guardian", "r1_water_mage")
            .Says("I am bigger on the inside!", "I have whistled for help. Help is whistling back.");
        Bot("bot_edgar", "Edgar Inkblot", "My reviews are honest, and mostly about the biscuits.", RoyalBox, level: 54, "r4_dark_herald", "r2_dark_warden")
            .Says("Two stars. One of them is for the shoes.", "I shall mention you in my review. Once.");
        Bot("bot_pennyworth", "Pennyworth III", "The shield is a family matter.", RoyalBox, level: 40, "r1_light_guardian", "r4_light_duellist")
            .Says("Step behind my shield. No, behind it.", "My grandfather would have fainted. He fainted a lot.");
        Bot("bot_mirabelle", "Mirabelle Plume", "Every staircase is an entrance.", RoyalBox, level: 61, "r4_light_duellist", "r4_water_tamer")
            .Says("Let me come in again, nobody was looking.", "More feathers. The answer is always more feathers.");
        Bot("bot_ottilie", "Aunt Ottilie", "Have you eaten, dear?", StageDoor, level: 23, "r1_water_mage", "r1_earth_nomad")
            .Says("Eat something, dear, and then tell me again.", "Put on a scarf. I don't care that it is summer.");
        Bot("bot_bun", "Bartholomew Bun", "Baker by day. Dragon, second half, by night.", TicketBooth, level: 34, "r2_fire_warden", "r1_fire_seer")
            .Says("Fresh from the oven! So is my opinion.", "The front half of the dragon says no. I say yes.");
        Bot("bot_tulip", "Sergeant Tulip", "Left, right, encore!", OrchestraPit, level: 46, "r2_earth_warden", "r4_fire_artificer")
            .Says("Attention! At ease! Biscuits!", "That is an order. A friendly one.");
        Bot("bot_mo", "Little Mo", "Not asleep. Resting my eyes.", Trapdoor, level: 10, "r1_dark_moth", "r1_light_guardian")
            .Says("Five more minutes.", "I have heard everything. What was it?");
    }
}
