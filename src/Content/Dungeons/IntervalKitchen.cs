using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The dungeon that opens for a quarter of an hour, twice an hour. It pays cordials, which raise the level of heroes.</summary>
public sealed class IntervalKitchen : DungeonChapter
{
    private static readonly AffinityID[] Kinds = [Fire, Earth, Water, Light, Dark];

    public override void Write()
    {
        Dungeon(order: 3, "interval_kitchen", "The Interval Kitchen", "Cordials of all kinds", "MISSIONS", "battle_2", MissionAvailability.Sequential, From(rank: 5, Festivals.Interval), "teapot_frog", "popcorn_cart", "bathtub_walrus");

        Serves(Mission("interval_kitchen_1", "Tea for Three", Water, level: 17, "They heal every third turn")
            .Wave("teapot_frog", "soap_jelly", "teapot_frog").Wave("teapot_frog", "teapot_frog", "teapot_frog"), cordials: 3).FirstWin(Currency(Currencies.Stamina, 20));
        Serves(Mission("interval_kitchen_2", "Popcorn Weather", Fire, level: 19, "The board heats up")
            .Wave("teapot_frog", "popcorn_cart", "teapot_frog").Wave("popcorn_cart", "soap_jelly", "popcorn_cart", "soap_jelly")
            .Rule("Popcorn Weather", "Every other turn 3 gems turn into fire gems.", "convert_fire", "TurnEnd", Turn("3", Fire), ReadyAgainAfter(2)), cordials: 4).FirstWin(Currency(Currencies.Gems, 10));
        Serves(Mission("interval_kitchen_3", "Too Many Cooks", Fire, level: 15, "Three or more hit harder")
            .Wave("stove_boxer", "matchbox_twins").Wave("stove_boxer", "matchbox_twins", "teapot_frog", "matchbox_twins")
            .Rule("Too Many Cooks", "While there are three or more of them, they hit {0.multiply:%} harder.", "attack_up", "TurnEnd, EnemyCountGreaterEqual(3)", Embolden("0.4")), cordials: 5).FirstWin(Currency(Currencies.Stamina, 30));
        Serves(Mission("interval_kitchen_4", "The Washing-Up", Water, level: 17, "No fire gems")
            .Wave("soap_jelly", "scissor_crab", "soap_jelly", "scissor_crab").Wave("scissor_crab", "soap_jelly", "scissor_crab", "soap_jelly").Gems(Earth, Water, Light, Dark), cordials: 6).FirstWin(Currency(Currencies.Gems, 15));
        Serves(Mission("interval_kitchen_5", "The Admiral's Soup", Water, level: 20, "It boils over")
            .Wave("soap_jelly", "teapot_frog", "soap_jelly").Boss("teapot_frog", "bathtub_walrus", "teapot_frog")
            .Rule("Hot Soup", "Every third turn the soup boils over, and costs {0.amount:%} of the team's health.", "wave_all", "TurnEnd", HurtTeam("0.06"), ReadyAgainAfter(3)), cordials: 8).FirstWin(Hero("r1_water_mage"), Currency(Currencies.Gems, 20));
    }

    /// <summary>Adds cordials to every victory: one kind surely, and the others often.</summary>
    private static MissionDraft Serves(MissionDraft mission, int cordials)
    {
        const int OthersPercent = 50;
        mission.Drops(100, Currency(Currencies.PotionOf(mission.Mission.AffinityId), cordials));
        foreach (var kind in Kinds)
            if (kind != mission.Mission.AffinityId) mission.Rules.Drops.Add(new(OthersPercent, Currency(Currencies.PotionOf(kind), cordials)));
        return mission;
    }
}
