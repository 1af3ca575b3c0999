using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The first region, a meadow whose moon is missing.</summary>
public sealed class LanternMeadow : RegionChapter
{
    public override void Write()
    {
        Region("moonlit_meadow", "Lantern Meadow", "battle_1", environment: "moonless_meadow");
        Mission("moonlit_meadow_1", "First Light", Dark, level: 1, strength: 1, "Somebody has cut the moon out of the sky. Tansy lights the ninth lantern.")
            .Wave("umbrella_bat").Wave("umbrella_bat", "umbrella_bat").FirstWin(Currency(Currencies.Gems, 5));
        Mission("moonlit_meadow_2", "Odd Socks", Dark, level: 1, strength: 1, "Something howls in the laundry basket.")
            .Wave("umbrella_bat").Wave("sock_wolf").FirstWin(Currency(Currencies.Gold, 500));
        Mission("moonlit_meadow_3", "The Broken Lamp", Dark, level: 2, strength: 2, "Someone has to hold the ladder. Someone else has brought matches.")
            .Wave("matchbox_twins").Wave("umbrella_bat", "sock_wolf").FirstWin(Currency(Currencies.Gems, 5));
        Mission("moonlit_meadow_4", "Tea at Midnight", Water, level: 2, strength: 2, "It only wants to be asked to tea.")
            .Wave("sock_wolf").Wave("teapot_frog").FirstWin(Hero("r1_fire_seer"));
        Mission("moonlit_meadow_5", "A Thread in the Grass", Dark, level: 3, strength: 3, "Red thread. It leads to the mill, unless somebody rakes it up first.")
            .At("mill_yard").Wave("sock_wolf", "teapot_frog").Wave("rake_beetle", "umbrella_bat", "sock_wolf").Drops(20, Hero("r1_dark_moth")).FirstWin(Currency(Currencies.Gold, 800));
        Mission("moonlit_meadow_6", "The Sewing Basket", Dark, level: 4, strength: 3, "Mind the needles.")
            .At("mill_yard").Wave("umbrella_bat", "umbrella_bat", "pincushion").Wave("pincushion", "umbrella_bat", "umbrella_bat").Wave("sock_wolf", "pincushion", "umbrella_bat").FirstWin(Currency(Currencies.Gems, 10));
        Mission("moonlit_meadow_7", "Windmill Hill", Water, level: 5, strength: 6, "A warm wind. Every third turn it brings hearts.")
            .At("mill_yard").Wave("teapot_frog", "sock_wolf", "teapot_frog").Wave("sock_wolf", "teapot_frog", "teapot_frog", "sock_wolf")
            .Luck("Warm Wind", "Every third turn the wind turns a few gems into hearts.", "convert_health", "TurnEnd", Turn("3", Health), ReadyAgainAfter(3)).FirstWin(Currency(Currencies.Gold, 1_000));
        Mission("moonlit_meadow_8", "Nobody Sleeps", Dark, level: 6, strength: 5, "A goose went off, and now the whole umbrella stand is awake.")
            .Wave("umbrella_bat", "umbrella_bat", "umbrella_bat").Wave("umbrella_bat", "umbrella_bat", "clockwork_goose", "umbrella_bat").FirstWin(Currency(Currencies.Gems, 5));
        Mission("moonlit_meadow_9", "Short Candles", Dark, level: 7, strength: 10, "The lanterns won't last: win within 21 turns.")
            .Wave("matchbox_twins", "umbrella_bat").Wave("umbrella_bat", "matchbox_twins", "umbrella_bat").Within(turns: 21).FirstWin(Currency(Currencies.Gems, 10));
        Mission("moonlit_meadow_10", "The Wishing Well", Water, level: 9, strength: 12, "It has swallowed more coins than wishes. A magpie has counted them.")
            .At("mill_yard").Wave("teapot_frog", "umbrella_bat", "teapot_frog").Wave("teapot_frog", "teapot_frog", "mirror_magpie", "teapot_frog").FirstWin(Relic("bent_spoon"));
        Mission("moonlit_meadow_11", "Wolves in the Washing", Dark, level: 10, strength: 13, "Three socks missing, and they have teeth.")
            .At("mill_yard").Wave("sock_wolf", "sock_wolf").Wave("sock_wolf", "soap_jelly", "sock_wolf", "sock_wolf").FirstWin(Currency(Currencies.Gold, 1_500));
        Mission("moonlit_meadow_12", "By Feel", Dark, level: 11, strength: 22, "It is so dark that only three colours are left.")
            .At("lamp_tower").Wave("umbrella_bat", "umbrella_bat", "powder_moth", "umbrella_bat").Wave("umbrella_bat", "powder_moth", "umbrella_bat", "powder_moth", "umbrella_bat")
            .Wave("pincushion", "powder_moth", "teapot_frog", "powder_moth", "pincushion").Wave("pincushion", "teapot_frog", "pincushion", "teapot_frog", "pincushion").Gems(Fire, Light, Dark).FirstWin(Currency(Currencies.Gems, 5));
        Mission("moonlit_meadow_13", "Wings over the Tower", Dark, level: 12, strength: 14, "Something large eats the last lamps.")
            .At("lamp_tower").Wave("umbrella_bat", "mirror_magpie", "umbrella_bat").Wave("umbrella_bat", "clockwork_goose", "umbrella_bat").Wave("mirror_magpie", "pincushion", "mirror_magpie").FirstWin(Currency(Currencies.Gold, 2_000));
        Mission("moonlit_meadow_14", "The Moth Queen", Dark, level: 13, strength: 15, "She has eaten a moon, and has her eye on the lamps.")
            .At("lamp_tower").Wave("umbrella_bat", "powder_moth", "sock_wolf").Wave("powder_moth", "pincushion", "powder_moth").Boss("moth_queen").FirstWin(Hero("r2_light_zealot"), Relic("moth_wing_fan"), Currency(Currencies.Gems, 20));
    }
}
