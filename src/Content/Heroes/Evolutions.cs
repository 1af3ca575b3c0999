using QV.Config;
using static QV.Config.AffinityID;

namespace QV.Content;

/// <summary>
/// The evolutions of heroes. For gold and paint, each hero takes a form with one more star, up to the maximum.
/// Also the presentations for new, evolved, awakened and returning heroes.
/// </summary>
public sealed class Evolutions : Chapter
{
    private const string Card = "templates/recipes/evolution", Show = "templates/reveals/evolution";

    /// <summary>The factor of attack, health and recovery for each star.</summary>
    private const double Gain = 1.2;

    private static readonly (AffinityID Affinity, string Name, string Text)[] Paints =
    [
        (Fire, "Ember Paint", "Stir it, or it stirs you."), (Earth, "Moss Paint", "Grows back where it flakes off."), (Water, "Tide Paint", "Dries twice a day."),
        (Light, "Dawn Paint", "Best used before breakfast."), (Dark, "Dusk Paint", "Nobody has ever seen its colour."),
    ];

    /// <summary>The names and descriptions of heroes with the highest number of stars. They have figures of their own.</summary>
    private static readonly Dictionary<string, (string Name, string Description)> GrandForms = new()
    {
        ["r1_fire_seer"] = ("Oracle Cinder Poll", "She foresaw her own fame, and had the dress made in advance."),
        ["r2_fire_warden"] = ("Keeper Tansy Wick", "She kept the ninth lantern so well that they gave her the other eight."),
        ["r4_fire_artificer"] = ("Admiral Bettina Brass", "She has given her rockets wings. The brakes are promised for spring."),
        ["r1_earth_nomad"] = ("Barnaby Husk the Oak", "His acorn has come up, and now he rests in the shade of his own hat."),
        ["r2_earth_warden"] = ("Dame Hazel Thornbury", "Knighted with her own shears, because she would not put them down."),
        ["r4_earth_elder"] = ("Lord Mayor Grandroot", "His village is a city now, and he has asked the cathedral bells to whisper."),
        ["r1_water_mage"] = ("Maestra Ottoline Brook", "She conducts the tide with one boot. A ship has got lost in her hat."),
        ["r2_water_warden"] = ("Commodore Mallow", "Promoted twice, and has enjoyed neither."),
        ["r4_water_tamer"] = ("Champion Marisol Reef", "She wins every race, and the dragon keeps the rosettes."),
        ["r1_light_guardian"] = ("Lord Pennywhistle", "The same very small knight, now on wheels, under a whole belfry."),
        ["r2_light_zealot"] = ("High Noon Oriel Dawn", "She took the sun all the way up, and sees no reason to let it down."),
        ["r4_light_duellist"] = ("Maestro Lucien Sparrow", "A sparrow who has had himself promoted to peacock."),
        ["r1_dark_moth"] = ("Emperor Pip Moonmoth", "Still too shy to speak, in a costume bigger than ever. The moon does the introductions."),
        ["r2_dark_warden"] = ("Marshal Nettie Shade", "She holds her own strings, and now the curtain's too. Nothing is over until she says so."),
        ["r4_dark_herald"] = ("Laureate Corvin Quill", "He writes bad news so beautifully that people ask him to sign it."),
    };

    /// <summary>Runs after the chapters that add heroes.</summary>
    public override void Revise()
    {
        Data.HeroSettings = new(AssetOf("templates/reveals/awakening"), AssetOf("templates/reveals/buyback"), heroBuybackDisabled: false);
        foreach (var template in new[] { Card, Show }) AssetOf(template);
        foreach (var (affinity, name, text) in Paints)
        {
            Paint(affinity, name, text);
            var look = Data.Affinities[affinity];
            AddTemplate($"show_{NameOf(affinity)}", ("glow", look.BaseColorHex), ("bright", look.TextColorHex));
        }

        var group = 0;
        foreach (var hero in Data.Heroes.Values.Where(hero => !hero.HideInUi).ToList())
        {
            hero.GachaRevealFXAssetId = AssetOf($"templates/reveals/heroes/{hero.HeroId}");
            (hero.BuybackCurrencyId, hero.BuybackCurrencyAmount, hero.BuybackGroupTags) = (Currencies.Honor, 200 * hero.RarityId, [++group]);
            var form = hero;
            while (form.RarityId < form.MaxRarityId) form = Evolve(form, hero);
        }
    }

    /// <returns>The next form.</returns>
    private Hero Evolve(Hero hero, Hero first)
    {
        var next = Copy(hero);
        next.RarityId++;
        next.HeroId = $"{first.HeroId}_e{next.RarityId - first.RarityId}";
        (next.AttackBase, next.HealthBase, next.RecoveryBase) = (Grow(hero.AttackBase), Grow(hero.HealthBase), Grow(hero.RecoveryBase));
        (next.AttackGrowth, next.HealthGrowth, next.RecoveryGrowth) = (hero.AttackGrowth * Gain, hero.HealthGrowth * Gain, hero.RecoveryGrowth * Gain);
        next.HeroLevelCurveId = next.RarityId switch { 2 => Growth.Middle, _ => Growth.Long };
        (next.SellBase, next.BuybackCurrencyAmount) = (first.SellBase / first.RarityId * next.RarityId, 200 * next.RarityId);
        // Copies of earlier forms can still be used to awaken the new one.
        next.AwakeningAlternateHeroIds = [.. hero.AwakeningAlternateHeroIds, hero.HeroId!];
        Data.Heroes[next.HeroId] = next;

        var art = Copy(Data.HeroAssets[hero.HeroId!]);
        art.HeroId = next.HeroId;
        if (next.RarityId == next.MaxRarityId) MakeGrand(next, art, first.HeroId!);
        Data.HeroAssets[next.HeroId] = art;
        Data.Assets[next.HeroId] = Members.Complete(new Asset { AssetId = next.HeroId, AssetPath = art.PortraitAssetPath });
        if (Data.HeroEventSkills.TryGetValue(hero.HeroId!, out var events))
        {
            var copies = events.ConvertAll(Copy);
            copies.ForEach(skills => skills.HeroId = next.HeroId);
            Data.HeroEventSkills[next.HeroId] = copies;
        }
        Recipe(hero, next);
        return next;

        static int Grow(int value) => (int)Math.Round(value * Gain);
    }

    private void MakeGrand(Hero hero, HeroAsset art, string first)
    {
        if (!GrandForms.TryGetValue(first, out var form)) throw new InvalidOperationException($"{first} has no name for its last form: add it to {nameof(GrandForms)}");
        (hero.Display, hero.Description) = (Text(form.Name), Text(form.Description));
        var figure = $"figures/heroes/{first}_grand";
        (art.AnimAssetPath, art.PortraitAssetPath, art.CardAssetPath) = (figure, $"{figure}/portrait", $"{figure}/portrait");
        if (art.AmbientFxAssetPath == "") art.AmbientFxAssetPath = $"templates/ambient/star_{NameOf(hero.AffinityId)}";
    }

    private void Recipe(Hero hero, Hero next)
    {
        var id = $"evolve_{hero.HeroId}";
        var (gold, paint, affinity) = (1_000 * next.RarityId * next.RarityId, 2 * next.RarityId, NameOf(hero.AffinityId));
        Data.CraftingRecipes[id] = Members.Complete(new CraftingRecipe
        {
            Display = hero.Display, Description = Text("A new form, and a star more."), CraftingRecipeType = CraftingRecipeType.ConsumeMany, Gate2 = new() { NoOp = new() },
            ResultTitle = Text("A new form!"), ResultBody = hero.Display, ResultButton = Text("BRAVO"), Popup = CraftingRecipePopup.NoPopup,
            // The hero's card is the third one, and the presentation starts from it.
            IngredientTypes = [LootItemType.Currency, LootItemType.Catalyst, LootItemType.Hero], IngredientIds = [Currencies.Gold, $"paint_{affinity}", hero.HeroId!], IngredientAmounts = [gold, paint, 1],
            HighlightedTypes = [LootItemType.Hero], HighlightedIds = [next.HeroId!], HighlightedAmounts = [1],
            PrimaryType = LootItemType.Hero, PrimaryIngredientId = hero.HeroId, PrimaryResultId = next.HeroId, PrimaryRetainsAwakening = true,
        });

        AddTemplate(id, ("recipe", id));
        Data.HeroEvolutionRecipes[hero.HeroId!] =
        [
            new(hero.HeroId!, displayOrder: 0, Card, [id], Show, [$"show_{affinity}"])
            {
                CraftingRecipeId = id, CraftTemplatePrefetch = [], RevealFxTemplatePrefetch = [],
            },
        ];
    }

    private void Paint(AffinityID affinity, string name, string text)
    {
        var id = $"paint_{NameOf(affinity)}";
        var icon = Picture($"icons/items/catalysts/{id}");
        Data.Catalysts[id] = Members.Complete(new Catalyst
        {
            CatalystId = id, Display = Text(name), Details = Text(text), IconAssetId = icon, DisplayOrder = Data.Catalysts.Count, RarityId = 1, GachaRevealFXAssetId = AssetOf("templates/reveals/paint"),
        });
    }

    private string Picture(string name) => AssetOf($"pictures/{name}");

    private static string NameOf(AffinityID affinity) => $"{affinity}".ToLowerInvariant();
}
