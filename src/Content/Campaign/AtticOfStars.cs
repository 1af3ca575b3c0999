using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The fifth region, an attic with old stars and unfinished dolls.</summary>
public sealed class AtticOfStars : RegionChapter
{
    public override void Write()
    {
        Region("attic_of_stars", "Attic of Stars", "attic_of_stars");
        Mission("attic_of_stars_1", "Up the Ladder", Light, level: 41, strength: 49, "Forty-one steps. Somebody has cut out the seventh.")
            .Wave("candle_ghost", "candle_ghost", "mirror_magpie").Wave("candle_ghost", "mirror_magpie", "mirror_magpie", "candle_ghost").FirstWin(Currency(Currencies.Gems, 5));
        Mission("attic_of_stars_2", "Stolen Glitter", Light, level: 42, strength: 48, "Somebody has been scraping it off the stars.")
            .Wave("mirror_magpie", "candle_ghost", "mirror_magpie").Wave("mirror_magpie", "mirror_magpie", "mirror_magpie").FirstWin(Currency(Currencies.Gold, 9_000));
        Mission("attic_of_stars_3", "The Music Box", Light, level: 42, strength: 50, "One spring is broken. She dances all the same.")
            .At("great_clock").Wave("candle_ghost", "mirror_magpie", "music_box_dancer").Wave("music_box_dancer", "candle_ghost", "mirror_magpie", "music_box_dancer").FirstWin(Currency(Currencies.Gems, 5));
        Mission("attic_of_stars_4", "At Noon and at Six", Light, level: 43, strength: 48, "The clock strikes when it likes.")
            .At("great_clock").Wave("clockwork_goose", "clockwork_goose", "music_box_dancer").Wave("clockwork_goose", "music_box_dancer").FirstWin(Relic("snow_globe"));
        Mission("attic_of_stars_5", "Shooting Stars", Light, level: 44, strength: 49, "Every third turn a star falls on the board.")
            .Wave("mirror_magpie", "clockwork_goose", "candle_ghost").Wave("candle_ghost", "mirror_magpie", "clockwork_goose", "candle_ghost")
            .Rule("Shooting Star", "Every third turn a star knocks gems off the board.", "sunbeam_strike", "TurnEnd", Clear("5"), ReadyAgainAfter(3)).FirstWin(Currency(Currencies.Gold, 10_000));
        Mission("attic_of_stars_6", "Dust and Wax", Light, level: 44, strength: 62, "Walk softly, or everybody sneezes.")
            .At("glass_stairs").Wave("candle_ghost", "music_box_dancer", "candle_ghost").Wave("candle_ghost", "candle_ghost", "candle_ghost", "candle_ghost").Wave("music_box_dancer", "candle_ghost", "candle_ghost", "music_box_dancer").FirstWin(Currency(Currencies.Gems, 10));
        Mission("attic_of_stars_7", "The Other Mirror", Light, level: 45, strength: 52, "Every third turn the mirror shows all dark gems as light ones.")
            .At("glass_stairs").Wave("ink_squid", "mirror_magpie", "mirror_magpie").Wave("mirror_magpie", "mirror_magpie", "ink_squid")
            .Rule("Reflection", "Every third turn all dark gems turn into light gems.", "convert_light", "TurnEnd", TurnAll(Dark, Light), ReadyAgainAfter(3)).FirstWin(Relic("lucky_wheel"), Currency(Currencies.Gold, 11_000));
        Mission("attic_of_stars_8", "A Waltz for Two", Light, level: 46, strength: 56, "They dance two by two, and a goose keeps time.")
            .At("great_clock").Wave("music_box_dancer", "music_box_dancer").Wave("clockwork_goose", "music_box_dancer", "music_box_dancer").Wave("music_box_dancer", "clockwork_goose", "music_box_dancer").FirstWin(Currency(Currencies.Gems, 5));
        Mission("attic_of_stars_9", "Until the Spring Runs Down", Light, level: 46, strength: 52, "The music stops after 21 turns.")
            .At("great_clock").Wave("clockwork_goose", "candle_ghost", "clockwork_goose").Wave("music_box_dancer", "clockwork_goose", "candle_ghost").Within(turns: 21).FirstWin(Currency(Currencies.Gems, 10));
        Mission("attic_of_stars_10", "Letters Nobody Answered", Fire, level: 47, strength: 51, "They have been warm for years. Now they burn.")
            .Wave("matchbox_twins", "candle_ghost", "mirror_magpie").Wave("matchbox_twins", "mirror_magpie", "matchbox_twins").FirstWin(Hero("r4_light_duellist"));
        Mission("attic_of_stars_11", "The Box of Dolls", Dark, level: 48, strength: 64, "Nobody finished them, and nobody gave them hearts. There are none on the board.")
            .Wave("pincushion", "candle_ghost", "pincushion").Wave("music_box_dancer", "pincushion", "pincushion", "music_box_dancer").WithoutHearts().FirstWin(Currency(Currencies.Gold, 12_000));
        Mission("attic_of_stars_12", "No Moon, No Sun", Light, level: 48, strength: 58, "Light and dark are packed away.")
            .Wave("mirror_magpie", "mirror_magpie", "mirror_magpie", "mirror_magpie").Wave("mirror_magpie", "clockwork_goose", "candle_ghost", "clockwork_goose", "mirror_magpie").Wave("candle_ghost", "music_box_dancer", "mirror_magpie", "music_box_dancer", "candle_ghost").Wave("music_box_dancer", "clockwork_goose", "music_box_dancer", "clockwork_goose", "music_box_dancer").Gems(Fire, Earth, Water).FirstWin(Currency(Currencies.Gems, 5));
        Mission("attic_of_stars_13", "Glass on the Stairs", Light, level: 49, strength: 54, "Take the steps that don't glitter.")
            .At("glass_stairs").Wave("mirror_magpie", "mirror_magpie").Wave("clockwork_goose", "music_box_dancer", "candle_ghost", "clockwork_goose").FirstWin(Currency(Currencies.Gold, 13_000));
        Mission("attic_of_stars_14", "The Chandelier Spider", Light, level: 50, strength: 72, "She has come down to the audience.")
            .At("glass_stairs").Wave("candle_ghost", "mirror_magpie", "candle_ghost").Wave("music_box_dancer", "clockwork_goose", "music_box_dancer").Boss("chandelier_spider").FirstWin(Hero("r4_water_tamer"), Relic("opera_glasses"), Currency(Currencies.Gems, 30));
    }
}
