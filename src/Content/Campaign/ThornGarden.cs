using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The fourth region, a garden of overgrown scenery.</summary>
public sealed class ThornGarden : RegionChapter
{
    public override void Write()
    {
        Region("thorn_garden", "Thorn Garden", "battle_2");
        Mission("thorn_garden_1", "The Garden Gate", Earth, level: 41, "Your name is not on the list.")
            .Wave("turnip_bouncer", "rake_beetle").Wave("turnip_bouncer", "rake_beetle", "turnip_bouncer").FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_2", "Keep off the Grass", Earth, level: 39, "The grass means it.")
            .Wave("rake_beetle", "rake_beetle").Wave("rake_beetle", "turnip_bouncer", "rake_beetle").FirstWin(Currency(Currencies.Gold, 6_000));
        Mission("thorn_garden_3", "Needle and Thorn", Dark, level: 41, "The hedge has learnt to sew.")
            .Wave("pincushion", "rake_beetle").Wave("pincushion", "turnip_bouncer", "pincushion").FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_4", "Rain in the Roses", Dark, level: 31, "It rains, and everybody has brought an umbrella.")
            .Wave("umbrella_bat", "umbrella_bat", "umbrella_bat").Wave("umbrella_bat", "umbrella_bat", "rake_beetle", "umbrella_bat").FirstWin(Relic("needle_sword"));
        Mission("thorn_garden_5", "Weeds", Earth, level: 31, "Every other turn roots hold a gem.")
            .Wave("rake_beetle", "turnip_bouncer", "rake_beetle").Wave("turnip_bouncer", "turnip_bouncer")
            .Rule("Roots", "Every other turn roots hold a gem for 2 turns.", "freeze", "TurnEnd", Petrify("1", turns: 2), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gold, 6_500));
        Mission("thorn_garden_6", "The Maze", Earth, level: 35, "The hedges let nobody follow you: no helper here.")
            .Wave("turnip_bouncer", "pincushion").Wave("rake_beetle", "rake_beetle", "rake_beetle").WithoutHelper().FirstWin(Currency(Currencies.Gems, 10));
        Mission("thorn_garden_7", "A Lost Sock", Dark, level: 35, "The wolf has found a pair.")
            .Wave("sock_wolf", "sock_wolf").Wave("sock_wolf", "pincushion", "sock_wolf").FirstWin(Relic("music_box"), Currency(Currencies.Gold, 7_000));
        Mission("thorn_garden_8", "The Greenhouse", Fire, level: 34, "Every other turn the heat turns gems into fire gems.")
            .Wave("stove_boxer", "turnip_bouncer", "stove_boxer").Wave("rake_beetle", "stove_boxer", "rake_beetle")
            .Rule("Heat", "Every other turn a few gems turn into fire gems.", "convert_fire", "TurnEnd", Turn("4", Fire), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_9", "Before the Frost", Earth, level: 33, "Frost comes in 20 turns.")
            .Wave("rake_beetle", "umbrella_bat", "rake_beetle").Wave("turnip_bouncer", "pincushion", "umbrella_bat").Within(turns: 20).FirstWin(Currency(Currencies.Gems, 10));
        Mission("thorn_garden_10", "The Sundial", Light, level: 34, "It shows the time of a sun that is gone.")
            .Wave("clockwork_goose", "rake_beetle", "clockwork_goose").Wave("clockwork_goose", "turnip_bouncer", "clockwork_goose").FirstWin(Hero("r2_dark_warden"));
        Mission("thorn_garden_11", "Shears at Night", Earth, level: 37, "These cuts are too clean for a gardener.")
            .Wave("scissor_crab", "scissor_crab").Wave("scissor_crab", "scissor_crab", "rake_beetle", "scissor_crab").FirstWin(Currency(Currencies.Gold, 8_000));
        Mission("thorn_garden_12", "Autumn", Fire, level: 41, "The green has gone out of everything.")
            .Wave("turnip_bouncer", "pincushion", "rake_beetle", "turnip_bouncer").Wave("turnip_bouncer", "rake_beetle", "pincushion", "rake_beetle", "turnip_bouncer").Wave("pincushion", "turnip_bouncer", "pincushion", "turnip_bouncer", "pincushion").Gems(Fire, Light, Dark, Water).FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_13", "Growling in the Hedge", Earth, level: 32, "Every fourth turn something growls, and all attacks come sooner.")
            .Wave("rake_beetle", "turnip_bouncer", "rake_beetle").Wave("turnip_bouncer", "pincushion", "turnip_bouncer")
            .Rule("Growl", "Every fourth turn all attacks come {0.amount} turn sooner.", "extra_time", "TurnEnd", HurryAll("1"), ReadyAgainAfter(4)).FirstWin(Currency(Currencies.Gold, 9_000));
        Mission("thorn_garden_14", "The Topiary Bear", Earth, level: 37, "Don't mention his ears.")
            .Wave("rake_beetle", "rake_beetle", "rake_beetle").Wave("turnip_bouncer", "pincushion").Boss("topiary_bear").FirstWin(Hero("r4_earth_elder"), Relic("walnut_bed"), Currency(Currencies.Gems, 25));
    }
}
