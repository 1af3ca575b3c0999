using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The second region, a market that is losing its colours.</summary>
public sealed class EmberBazaar : RegionChapter
{
    public override void Write()
    {
        Region("ember_bazaar", "Ember Bazaar", "battle_2");
        Mission("ember_bazaar_1", "Market Morning", Fire, level: 14, strength: 12, "The stalls are open, but somebody is buying up all the colours.")
            .Wave("stove_boxer", "matchbox_twins", "stove_boxer").Wave("matchbox_twins", "stove_boxer").FirstWin(Currency(Currencies.Gems, 5));
        Mission("ember_bazaar_2", "Lamps and Lanterns", Fire, level: 15, strength: 13, "All of them lit, and nobody is selling.")
            .Wave("matchbox_twins", "matchbox_twins", "matchbox_twins").Wave("matchbox_twins", "matchbox_twins").FirstWin(Currency(Currencies.Gold, 2_000));
        Mission("ember_bazaar_3", "The Spice Thief", Earth, level: 15, strength: 18, "Follow the sneezing.")
            .At("carpet_alley").Wave("thimble_knight", "stove_boxer", "thimble_knight").Wave("stove_boxer", "thimble_knight").FirstWin(Currency(Currencies.Gems, 5));
        Mission("ember_bazaar_4", "Free Popcorn", Fire, level: 16, strength: 16, "The cart is free, too.")
            .Wave("matchbox_twins", "stove_boxer", "popcorn_cart").Wave("popcorn_cart", "matchbox_twins", "popcorn_cart").FirstWin(Relic("clockwork_mouse"));
        Mission("ember_bazaar_5", "The Empty Sewing Box", Earth, level: 16, strength: 28, "Every needle has gone to work for him.")
            .At("carpet_alley").Wave("thimble_knight", "thimble_knight").Wave("thimble_knight", "thimble_knight", "thimble_knight").Drops(15, Hero("r1_earth_nomad")).FirstWin(Currency(Currencies.Gold, 2_500));
        Mission("ember_bazaar_6", "Hot Chestnuts", Fire, level: 17, strength: 19, "Every other turn the coals spit.")
            .Wave("stove_boxer", "stove_boxer", "popcorn_cart").Wave("popcorn_cart", "stove_boxer", "popcorn_cart")
            .Rule("Hot Coals", "Every other turn the coals burn a few gems.", "burn", "TurnEnd", Clear("2"), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gems, 10));
        Mission("ember_bazaar_7", "Haggling", Fire, level: 17, strength: 24, "A good price: every third turn two fire gems are gilded.")
            .Wave("matchbox_twins", "thimble_knight", "popcorn_cart").Wave("popcorn_cart", "matchbox_twins", "thimble_knight", "matchbox_twins")
            .Luck("Good Price", "Every third turn two fire gems are gilded.", "critical", "TurnEnd", MakePowerGems("2", Fire), ReadyAgainAfter(3)).FirstWin(Relic("loaded_die"), Currency(Currencies.Gold, 3_000));
        Mission("ember_bazaar_8", "The Carpet Alley", Earth, level: 18, strength: 21, "Don't step on the red ones. They are awake.")
            .At("carpet_alley").Wave("thimble_knight", "thimble_knight", "thimble_knight").Wave("thimble_knight", "stove_boxer", "popcorn_cart", "thimble_knight").Wave("thimble_knight", "popcorn_cart", "stove_boxer", "thimble_knight").FirstWin(Currency(Currencies.Gems, 5));
        Mission("ember_bazaar_9", "Before the Bell", Fire, level: 18, strength: 20, "The market closes in 19 turns.")
            .At("bazaar_roofs").Wave("stove_boxer", "matchbox_twins").Wave("matchbox_twins", "stove_boxer", "matchbox_twins").Within(turns: 19).FirstWin(Currency(Currencies.Gems, 10));
        Mission("ember_bazaar_10", "An Old Friend", Water, level: 19, strength: 19, "The frog has found somebody to drink tea with.")
            .At("carpet_alley").Wave("teapot_frog", "stove_boxer", "teapot_frog").Wave("teapot_frog", "popcorn_cart", "stove_boxer", "teapot_frog").FirstWin(Relic("glass_marble"));
        Mission("ember_bazaar_11", "Fireworks", Fire, level: 19, strength: 20, "A whole box of twins, and every one strikes a light.")
            .At("bazaar_roofs").Wave("matchbox_twins", "matchbox_twins").Wave("matchbox_twins", "matchbox_twins", "popcorn_cart", "matchbox_twins", "matchbox_twins").FirstWin(Currency(Currencies.Gold, 3_500));
        Mission("ember_bazaar_12", "Three Colours Left", Fire, level: 20, strength: 29, "Only fire, water and earth are still for sale.")
            .At("bazaar_roofs").Wave("stove_boxer", "stove_boxer", "stove_boxer", "stove_boxer").Wave("stove_boxer", "popcorn_cart", "thimble_knight", "popcorn_cart", "stove_boxer").Wave("thimble_knight", "popcorn_cart", "stove_boxer", "popcorn_cart", "thimble_knight").Gems(Fire, Water, Earth).FirstWin(Currency(Currencies.Gems, 5));
        Mission("ember_bazaar_13", "Something Ticks", Fire, level: 20, strength: 22, "Every fourth turn all attacks come sooner.")
            .At("bazaar_roofs").Wave("thimble_knight", "popcorn_cart", "thimble_knight").Wave("thimble_knight", "thimble_knight", "popcorn_cart", "thimble_knight").Wave("popcorn_cart", "stove_boxer", "stove_boxer", "popcorn_cart")
            .Rule("Ticking", "Every fourth turn all attacks come {0.amount} turn sooner.", "extra_time", "TurnEnd", HurryAll("1"), ReadyAgainAfter(4)).FirstWin(Currency(Currencies.Gold, 4_000));
        Mission("ember_bazaar_14", "Jack-in-the-Box", Fire, level: 21, strength: 26, "Nobody remembers who wound him up.")
            .At("bazaar_roofs").Wave("matchbox_twins", "stove_boxer", "thimble_knight").Wave("thimble_knight", "popcorn_cart", "matchbox_twins").Boss("jack_in_the_box").FirstWin(Hero("r2_water_warden"), Relic("star_lantern"), Currency(Currencies.Gems, 20));
    }
}
