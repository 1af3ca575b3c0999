using static QV.Config.AffinityID;
using static QV.Content.Effects;

namespace QV.Content;

/// <summary>The fourth region, a garden of overgrown scenery.</summary>
public sealed class ThornGarden : RegionChapter
{
    public override void Write()
    {
        Region("thorn_garden", "Thorn Garden", "thorn_garden");
        Mission("thorn_garden_1", "The Garden Gate", Earth, level: 31, strength: 56, "Your name is not on the list.")
            .Wave("turnip_bouncer", "rake_beetle").Wave("turnip_bouncer", "rake_beetle", "turnip_bouncer").FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_2", "Keep off the Grass", Earth, level: 32, strength: 59, "The grass means it.")
            .Wave("rake_beetle", "watering_elephant").Wave("rake_beetle", "watering_elephant", "rake_beetle").FirstWin(Currency(Currencies.Gold, 6_000));
        Mission("thorn_garden_3", "Needle and Thorn", Dark, level: 32, strength: 64, "The hedge has learnt to sew.")
            .Wave("pincushion", "turnip_bouncer").Wave("pincushion", "turnip_bouncer", "pincushion").FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_4", "Rain in the Roses", Dark, level: 33, strength: 43, "It rains, and everybody has brought an umbrella.")
            .At("greenhouse").Wave("umbrella_bat", "umbrella_bat", "umbrella_bat").Wave("umbrella_bat", "watering_elephant", "umbrella_bat").FirstWin(Relic("needle_sword"));
        Mission("thorn_garden_5", "Weeds", Earth, level: 34, strength: 58, "Every third turn roots hold a gem.")
            .Wave("sunflower_lion", "turnip_bouncer").Wave("rake_beetle", "sunflower_lion", "rake_beetle")
            .Rule("Roots", "Every third turn roots hold a gem for 2 turns.", "freeze", "TurnEnd", Petrify("1", turns: 2), ReadyAgainAfter(3)).FirstWin(Currency(Currencies.Gold, 6_500));
        Mission("thorn_garden_6", "The Maze", Earth, level: 34, strength: 40, "The hedges let nobody follow you: no ally here.")
            .At("hedge_maze").Wave("turnip_bouncer", "pincushion").Wave("sunflower_lion", "turnip_bouncer", "sunflower_lion").WithoutHelper().FirstWin(Currency(Currencies.Gems, 10));
        Mission("thorn_garden_7", "A Lost Sock", Dark, level: 35, strength: 49, "The wolf has found a pair.")
            .Wave("sock_wolf", "sock_wolf").Wave("sock_wolf", "pincushion", "sock_wolf").FirstWin(Relic("music_box"), Currency(Currencies.Gold, 7_000));
        Mission("thorn_garden_8", "The Greenhouse", Fire, level: 36, strength: 59, "Every other turn the heat turns gems into fire gems.")
            .At("greenhouse").Wave("stove_boxer", "sunflower_lion").Wave("sunflower_lion", "stove_boxer", "sunflower_lion")
            .Rule("Heat", "Every other turn a few gems turn into fire gems.", "convert_fire", "TurnEnd", Turn("4", Fire), ReadyAgainAfter(2)).FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_9", "Before the Frost", Water, level: 36, strength: 59, "Frost comes in 20 turns.")
            .At("greenhouse").Wave("watering_elephant", "umbrella_bat").Wave("turnip_bouncer", "watering_elephant", "umbrella_bat").Within(turns: 20).FirstWin(Currency(Currencies.Gems, 10));
        Mission("thorn_garden_10", "The Sundial", Light, level: 37, strength: 47, "It shows the time of a sun that is gone.")
            .Wave("clockwork_goose", "sunflower_lion").Wave("clockwork_goose", "sunflower_lion", "clockwork_goose").FirstWin(Hero("r2_dark_warden"));
        Mission("thorn_garden_11", "Shears at Night", Earth, level: 38, strength: 51, "These cuts are too clean for a gardener.")
            .At("hedge_maze").Wave("scissor_crab", "scissor_crab").Wave("scissor_crab", "rake_beetle", "scissor_crab").FirstWin(Currency(Currencies.Gold, 8_000));
        Mission("thorn_garden_12", "Autumn", Fire, level: 38, strength: 50, "The green has gone out of everything.")
            .At("greenhouse").Wave("turnip_bouncer", "pincushion", "sunflower_lion").Wave("turnip_bouncer", "sunflower_lion", "pincushion", "turnip_bouncer").Wave("pincushion", "sunflower_lion", "turnip_bouncer", "sunflower_lion", "pincushion").Gems(Fire, Light, Dark, Water).FirstWin(Currency(Currencies.Gems, 5));
        Mission("thorn_garden_13", "Growling in the Hedge", Earth, level: 39, strength: 39, "Every fourth turn something growls, and all attacks come sooner.")
            .At("hedge_maze").Wave("rake_beetle", "sunflower_lion", "rake_beetle").Wave("turnip_bouncer", "sunflower_lion", "turnip_bouncer")
            .Rule("Growl", "Every fourth turn all attacks come {0.amount} turn sooner.", "extra_time", "TurnEnd", HurryAll("1"), ReadyAgainAfter(4)).FirstWin(Currency(Currencies.Gold, 9_000));
        Mission("thorn_garden_14", "The Topiary Bear", Earth, level: 40, strength: 43, "Don't mention his ears.")
            .At("hedge_maze").Wave("rake_beetle", "watering_elephant", "rake_beetle").Wave("turnip_bouncer", "sunflower_lion").Boss("topiary_bear").Within(MissionDraft.LongestBattle).FirstWin(Hero("r4_earth_elder"), Relic("walnut_bed"), Currency(Currencies.Gems, 25));
    }
}
