using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The third region, a tide pool with a dark lighthouse.</summary>
public sealed class TidePool : RegionChapter
{
    public override void Write()
    {
        Region("tide_pool", "Tide Pool", "tide_pool");
        Mission("tide_pool_1", "Low Water", Water, level: 22, strength: 27, "The sea has been let out, and nobody found the plug.")
            .Wave("soap_jelly", "scissor_crab", "soap_jelly").Wave("soap_jelly", "scissor_crab", "scissor_crab").FirstWin(Currency(Currencies.Gems, 5));
        Mission("tide_pool_2", "The Net Menders", Earth, level: 22, strength: 32, "They mend whatever swims into the net.")
            .Wave("scissor_crab", "scissor_crab").Wave("scissor_crab", "scissor_crab", "soap_jelly").FirstWin(Currency(Currencies.Gold, 4_000));
        Mission("tide_pool_3", "Lighthouse Duty", Light, level: 23, strength: 36, "The lamp has been cut out of its glass.")
            .At("foggy_pier").Wave("soap_jelly", "clockwork_goose", "soap_jelly").Wave("clockwork_goose", "clockwork_goose").FirstWin(Currency(Currencies.Gems, 5));
        Mission("tide_pool_4", "Man the Bathtub", Water, level: 23, strength: 32, "An admiral comes to inspect the puddle.")
            .Wave("scissor_crab", "soap_jelly", "bathtub_walrus").Wave("bathtub_walrus", "scissor_crab").FirstWin(Relic("spinning_top"));
        Mission("tide_pool_5", "A Clean Sweep", Water, level: 24, strength: 29, "Every third turn suds wash the lowest row away.")
            .At("foggy_pier").Wave("soap_jelly", "soap_jelly", "soap_jelly").Wave("soap_jelly", "soap_jelly", "bathtub_walrus", "soap_jelly").Wave("soap_jelly", "bathtub_walrus", "bathtub_walrus", "soap_jelly")
            .Rule("Suds", "Every third turn the lowest row is washed away.", "wave_sweep", "TurnEnd", ClearRow(TargetPattern.r0), ReadyAgainAfter(3)).FirstWin(Currency(Currencies.Gold, 4_500));
        Mission("tide_pool_6", "High Tide", Water, level: 24, strength: 28, "Every other turn a wave washes over the board.")
            .Wave("scissor_crab", "scissor_crab", "bathtub_walrus").Wave("bathtub_walrus", "soap_jelly")
            .Rule("High Tide", "Every other turn a wave turns a few gems into water gems.", "convert_water", "TurnEnd", Turn("3", Water), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gems, 10));
        Mission("tide_pool_7", "One Star of Five", Dark, level: 25, strength: 31, "A critic on the pier. He didn't like the tide.")
            .At("foggy_pier").Wave("soap_jelly", "scissor_crab", "ink_squid").Wave("ink_squid", "soap_jelly").FirstWin(Relic("button_shield"), Currency(Currencies.Gold, 5_000));
        Mission("tide_pool_8", "Message in a Bottle", Earth, level: 26, strength: 41, "It says: please return the bottle.")
            .At("foggy_pier").Wave("scissor_crab", "soap_jelly").Wave("scissor_crab", "ink_squid", "ink_squid").FirstWin(Currency(Currencies.Gems, 5));
        Mission("tide_pool_9", "The Tide Turns", Water, level: 26, strength: 30, "You have 22 turns before the water comes back.")
            .Wave("bathtub_walrus").Wave("soap_jelly", "bathtub_walrus").Within(turns: 22).FirstWin(Currency(Currencies.Gems, 10));
        Mission("tide_pool_10", "Sunken Treasure", Earth, level: 27, strength: 40, "The crabs have measured it already.")
            .At("sea_floor").Wave("scissor_crab", "scissor_crab").Wave("scissor_crab", "bathtub_walrus", "scissor_crab").FirstWin(Relic("puppet_cross"));
        Mission("tide_pool_11", "Fog on the Pier", Dark, level: 28, strength: 40, "Every other turn the fog makes your heroes forget their lines.")
            .At("foggy_pier").Wave("umbrella_bat", "ink_squid").Wave("ink_squid", "umbrella_bat", "ink_squid")
            .Rule("Fog", "Every other turn all heroes lose {0:%} of their charge.", "charge_drain", "TurnEnd", DischargeAll("0.1"), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gold, 5_500));
        Mission("tide_pool_12", "Under the Surface", Water, level: 28, strength: 43, "Down here no fire burns.")
            .At("sea_floor").Wave("soap_jelly", "soap_jelly", "soap_jelly", "soap_jelly").Wave("soap_jelly", "bathtub_walrus", "ink_squid", "soap_jelly").Wave("bathtub_walrus", "ink_squid", "soap_jelly", "ink_squid").Gems(Earth, Water, Light, Dark).FirstWin(Currency(Currencies.Gems, 5));
        Mission("tide_pool_13", "Drums in the Deep", Water, level: 29, strength: 35, "Something down there keeps time.")
            .At("sea_floor").Wave("bathtub_walrus", "scissor_crab", "ink_squid").Wave("ink_squid", "bathtub_walrus", "soap_jelly").FirstWin(Currency(Currencies.Gold, 6_000));
        Mission("tide_pool_14", "The Drum Whale", Water, level: 30, strength: 40, "He thinks that he is the whole parade.")
            .At("sea_floor").Wave("soap_jelly", "scissor_crab", "soap_jelly").Wave("bathtub_walrus", "ink_squid", "soap_jelly").Boss("drum_whale").FirstWin(Hero("r2_earth_warden"), Relic("paper_boat"), Currency(Currencies.Gems, 25));
    }
}
