using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

public sealed class Heroes : Chapter
{
    private const string Curve = "hero", PvpType = "all";
    private const int Levels = 60;

    /// <summary>Of heroes who name no other.</summary>
    private const string Generation = "generation-1";

    public override void Write()
    {
        Data.HeroLevelCurves[Curve] = [.. Enumerable.Range(1, Levels).Select(level => new HeroLevelCurve(Curve, 20 * (level - 1) * level, $"{level}"))];

        // What a point of attack, recovery and health is worth in the number that sums a hero up.
        Data.HeroPvpTypes[PvpType] = new(PvpType, attackCost: 1, recoveryCost: 0.5, healthCost: 5, uiScale: 1);

        Data.Generations[Generation] = new(Generation, Text("First cast"), 0, "", CardFrameFamily.Legacy);

        // Who stands for the game itself comes first.
        Hero("guide", "The Prompter", Clear, stars: 1, isHidden: true);
        Hero("r1_fire_seer", "Ember Seer", Fire, stars: 1).Grows(attack: (50, 9), health: (240, 31), recovery: (18, 3));
        Hero("r1_earth_nomad", "Acorn Nomad", Earth, stars: 1).Grows(attack: (42, 7), health: (280, 38), recovery: (20, 3));
        Hero("r1_water_mage", "Ripple Mage", Water, stars: 1).Grows(attack: (46, 8), health: (230, 29), recovery: (30, 5));
        Hero("r1_light_guardian", "Lantern Guardian", Light, stars: 1).Grows(attack: (40, 7), health: (300, 40), recovery: (18, 3));
        Hero("r1_dark_moth", "Dusk Moth", Dark, stars: 1).Grows(attack: (56, 10), health: (210, 26), recovery: (15, 2));
    }

    private Writing Hero(string id, string name, AffinityID affinity, int stars, bool isHidden = false)
    {
        var hero = Members.Complete(new Hero
        {
            HeroId = id, Display = Text(name), AffinityId = affinity, RarityId = stars, MaxRarityId = stars, SequenceId = Data.Heroes.Count,
            HeroLevelCurveId = Curve, HeroPvpTypeId = PvpType, SellCurrencyId = Currencies.Gold, SellBase = 100 * stars, FeedXpBase = 50 * stars, HideInUi = isHidden,
        });
        Data.Heroes[id] = hero;
        Data.HeroAssets[id] = Members.Complete(new HeroAsset { HeroId = id, AffinityId = affinity, AnimAssetPath = $"figures/heroes/{id}", PortraitAssetPath = $"figures/heroes/{id}/portrait" });
        return new(hero);
    }

    /// <summary>Goes on with a hero.</summary>
    private sealed record Writing(Hero Hero)
    {
        /// <summary>At the first level, and what each further one adds.</summary>
        public Writing Grows((int Base, double Growth) attack, (int Base, double Growth) health, (int Base, double Growth) recovery)
        {
            (Hero.AttackBase, Hero.AttackGrowth) = attack;
            (Hero.HealthBase, Hero.HealthGrowth) = health;
            (Hero.RecoveryBase, Hero.RecoveryGrowth) = recovery;
            return this;
        }
    }
}
