using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The dungeon that is always open. Each mission changes one rule, and pays keys for the wardrobe.</summary>
public sealed class PropCellar : DungeonChapter
{
    public override void Write()
    {
        Dungeon(order: 2, "prop_cellar", "The Prop Cellar", "Wardrobe keys, presents", "MISSIONS", "battle_1", MissionAvailability.Sequential, From(rank: 3), "pincushion", "candle_ghost", "jack_in_the_box")
            .DisplayCurrencyIds = [Currencies.WardrobeKeys];

        Mission("prop_cellar_1", "Mind the Step", Dark, level: 12, "Mind your head")
            .Wave("umbrella_bat", "pincushion").Wave("pincushion", "umbrella_bat", "pincushion")
            .Rule("Low Beam", "Every third turn somebody bumps his head: 3 gems fall off the board.", "destroy_row", "TurnEnd", Clear("3"), ReadyAgainAfter(3))
            .Drops(60, Key(1)).Drops(25, Gift("bouquet", 1)).FirstWin(Key(2));
        Mission("prop_cellar_2", "Dripping Candles", Light, level: 17, "Wax holds your gems")
            .Wave("candle_ghost", "umbrella_bat", "candle_ghost").Wave("candle_ghost", "candle_ghost", "candle_ghost")
            .Rule("Dripping Candles", "Every third turn 2 gems are stuck in wax for 2 turns.", "freeze", "TurnEnd", Petrify("2", turns: 2), ReadyAgainAfter(3))
            .Drops(60, Key(1)).FirstWin(Currency(Currencies.Gems, 10));
        Mission("prop_cellar_3", "No Matches", Fire, level: 16, "No fire gems")
            .Wave("stove_boxer", "matchbox_twins", "stove_boxer").Wave("matchbox_twins", "stove_boxer", "matchbox_twins").Gems(Earth, Water, Light, Dark)
            .Drops(60, Key(1)).FirstWin(Relic("paper_boat"));
        Mission("prop_cellar_4", "The Last One Standing", Earth, level: 15, "The last one rages")
            .Wave("thimble_knight", "scissor_crab", "scissor_crab").Wave("scissor_crab", "thimble_knight", "scissor_crab")
            .Rule("The Last One Standing", "An enemy who is alone hits {0.multiply:%} harder. Wear them down together.", "attack_up", "TurnEnd, EnemyCountLess(2)", Embolden("1.2"))
            .Drops(60, Key(1)).FirstWin(Currency(Currencies.Gems, 10));
        Mission("prop_cellar_5", "The Fuse", Fire, level: 18, "Fast, or it goes off")
            .Wave("matchbox_twins", "popcorn_cart").Wave("popcorn_cart", "matchbox_twins", "popcorn_cart")
            .Rule("The Fuse", "From the ninth turn on, every turn ends with a bang that costs {0.amount:%} of the team's health.", "flame_strike",
                // Skills count the ends of turns from 0, without those that cleared a wave.
                "TurnEnd, TurnCountGreaterEqual(8 - WAVE)", HurtTeam("0.08"), LastsAllBattle(), FiresAgain())
            .Drops(70, Key(1)).Drops(25, Gift("ticket", 1)).FirstWin(Key(3));
        Mission("prop_cellar_6", "The Pin Sofa", Dark, level: 18, "They prick back")
            .Wave("pincushion", "pincushion").Wave("pincushion", "mirror_magpie", "pincushion")
            .Drops(70, Key(1)).FirstWin(Relic("walnut_bed"));
        Mission("prop_cellar_7", "A Lantern for One", Light, level: 17, "Without an ally")
            .Wave("candle_ghost", "sock_wolf").Wave("sock_wolf", "candle_ghost", "sock_wolf").WithoutHelper()
            .Drops(70, Key(1)).FirstWin(Currency(Currencies.Gems, 15));
        Mission("prop_cellar_8", "Spilt Ink", Dark, level: 18, "Poison on the board")
            .Wave("ink_squid", "umbrella_bat").Wave("umbrella_bat", "ink_squid", "umbrella_bat")
            .Rule("Spilt Ink", "Every third turn ink poisons {0.count} gems. Each costs {0.amount:%} of the team's health a turn.", "poison", "TurnEnd", PoisonGems("2", "0.01"), ReadyAgainAfter(3))
            .Drops(80, Key(1)).FirstWin(Key(4));
        Mission("prop_cellar_9", "Before the Lift Stops", Light, level: 20, "Win within 20 turns")
            .Wave("clockwork_goose", "music_box_dancer").Wave("clockwork_goose", "clockwork_goose").Wave("music_box_dancer", "clockwork_goose", "music_box_dancer").Within(turns: 20)
            .Drops(80, Key(1)).FirstWin(Relic("opera_glasses"));
        Mission("prop_cellar_10", "Wound Up Again", Fire, level: 17, "He brought his cushions")
            .Wave("matchbox_twins", "pincushion").Boss("pincushion", "jack_in_the_box", "pincushion")
            .Drops(100, Key(1)).Drops(30, Gift("hatbox", 1)).Drops(5, Gift("parcel", 1)).FirstWin(Hero("r2_dark_warden"), Currency(Currencies.Gems, 30));
    }

    private static Profile.Reward Key(int amount) => Currency(Currencies.WardrobeKeys, amount);
}
