using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The last region, with the final boss of the campaign.</summary>
public sealed class GrandTheatre : RegionChapter
{
    public override void Write()
    {
        Region("grand_theatre", "Grand Theatre", "grand_theatre");
        Mission("grand_theatre_1", "Stage Door", Dark, level: 51, strength: 72, "The curtain is down, and it is watching.")
            .Wave("curtain_ghost", "ink_squid").Wave("curtain_ghost", "ink_squid", "curtain_ghost").FirstWin(Currency(Currencies.Gems, 5));
        Mission("grand_theatre_2", "The First Row", Dark, level: 51, strength: 72, "The best seats, and somebody has cut them out.")
            .Wave("ink_squid", "ink_squid").Wave("ink_squid", "curtain_ghost", "ink_squid").FirstWin(Currency(Currencies.Gold, 13_000));
        Mission("grand_theatre_3", "Props Department", Earth, level: 52, strength: 73, "Help yourself: every third turn two earth gems are gilded.")
            .At("cutters_workshop").Wave("thimble_knight", "turnip_bouncer", "thimble_knight").Wave("thimble_knight", "watering_elephant", "turnip_bouncer", "thimble_knight")
            .Luck("Gold Paint", "Every third turn two earth gems are gilded.", "critical", "TurnEnd", MakePowerGems("2", Earth), ReadyAgainAfter(3)).FirstWin(Currency(Currencies.Gems, 10));
        Mission("grand_theatre_4", "The Orchestra Pit", Light, level: 52, strength: 80, "They play without notes, and without mercy.")
            .At("orchestra_pit").Wave("music_box_dancer", "clockwork_goose").Wave("music_box_dancer", "spotlight_idol", "clockwork_goose").FirstWin(Hero("r4_fire_artificer"));
        Mission("grand_theatre_5", "Trapdoors", Dark, level: 53, strength: 81, "Every other turn the floor opens.")
            .Wave("curtain_ghost", "sock_wolf").Wave("curtain_ghost", "prompter_shell", "sock_wolf")
            .Rule("Trapdoor", "Every other turn gems fall through the floor.", "destroy_column", "TurnEnd", Clear("4"), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gold, 14_000));
        Mission("grand_theatre_6", "The Admiral's Box", Water, level: 54, strength: 58, "He has brought his own sea.")
            .At("orchestra_pit").Wave("bathtub_walrus", "ink_squid", "bathtub_walrus").Wave("bathtub_walrus", "prompter_shell", "bathtub_walrus").FirstWin(Currency(Currencies.Gems, 10));
        Mission("grand_theatre_7", "Understudies", Fire, level: 54, strength: 59, "Everybody who never had a part has come.")
            .Wave("stove_boxer", "matchbox_twins").Wave("popcorn_cart", "sunflower_lion", "sock_wolf", "matchbox_twins").FirstWin(Relic("velvet_ticket"), Currency(Currencies.Gold, 15_000));
        Mission("grand_theatre_8", "The Cloakroom", Dark, level: 55, strength: 81, "So many capes, and all without a lining. Every other turn it gets darker.")
            .At("cutters_workshop").Wave("umbrella_bat", "sock_wolf", "umbrella_bat").Wave("pincushion", "curtain_ghost", "sock_wolf")
            .Rule("Dark Corner", "Every other turn a few gems turn into dark gems.", "convert_dark", "TurnEnd", Turn("4", Dark), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gems, 10));
        Mission("grand_theatre_9", "Five Minutes to Curtain", Light, level: 55, strength: 89, "You have 21 turns.")
            .Wave("mirror_magpie", "spotlight_idol", "mirror_magpie").Wave("clockwork_goose", "spotlight_idol", "mirror_magpie").Within(turns: 21).FirstWin(Currency(Currencies.Gems, 10));
        Mission("grand_theatre_10", "Old Acquaintances", Dark, level: 56, strength: 84, "The Moth Queen only wanted a better seat.")
            .At("orchestra_pit").Wave("ink_squid", "powder_moth", "ink_squid").Boss("moth_queen").FirstWin(Hero("r4_dark_herald"));
        Mission("grand_theatre_11", "Encore", Fire, level: 57, strength: 84, "Somebody has wound him up again.")
            .At("orchestra_pit").Wave("matchbox_twins", "spotlight_idol", "matchbox_twins").Boss("jack_in_the_box").FirstWin(Currency(Currencies.Gold, 18_000));
        Mission("grand_theatre_12", "A Play for One", Water, level: 57, strength: 62, "Nobody may help you here.")
            .Wave("prompter_shell", "scissor_crab").Wave("curtain_ghost", "prompter_shell", "scissor_crab").WithoutHelper().FirstWin(Currency(Currencies.Gems, 15));
        Mission("grand_theatre_13", "Scraps on the Floor", Earth, level: 58, strength: 98, "A cloud, a bridge, half a friend.")
            .At("cutters_workshop").Wave("scissor_crab", "scissor_crab").Wave("scissor_crab", "spotlight_idol", "curtain_ghost").FirstWin(Currency(Currencies.Gold, 20_000));
        Mission("grand_theatre_14", "The Cutter", Dark, level: 60, strength: 84, "He has a place for everything but himself.")
            .At("cutters_workshop").Wave("scissor_crab", "curtain_ghost").Wave("spotlight_idol", "curtain_ghost", "prompter_shell").Boss("the_cutter").Callouts("lastAct", "finale").FirstWin(Relic("mended_mask"), Relic("thimble_crown"), Currency(Currencies.Gems, 100));
    }
}
