using QV.Config;

namespace QV.Content;

/// <summary>Skins. Their art is that of the hero in other colours.</summary>
public sealed class Skins : Chapter
{
    private const string Plain = "plain", Fine = "fine", Sheen = "sheen", Details = "templates/skins/details", RoyalDetails = "templates/skins/detailsRoyal", Change = "templates/skins/change", Dust = "templates/skins/dust";

    /// <summary>The number of shards for one skin.</summary>
    private const int Shards = 10;

    public override void Write()
    {
        Grade(1, "Plain", "costume_plain");
        Grade(2, "Fine", "costume_harlequin");
        Grade(3, "Royal", "costume_royal");
        Data.FrameTypes = new() { [Plain] = new(Plain, FrameOptions.Regular), [Fine] = new(Fine, FrameOptions.Regular) { RightIcon = AssetOf("pictures/ui/star_super") } };
        Data.CardFxs = new() { [Sheen] = new(Sheen, AssetOf("effects/sheen"), isAvatarFx: false, isFrameFx: true) };
        Data.SkinSettings = Members.Complete(new SkinSettings
        {
            DefaultSkinName = Text("Everyday Clothes"), DefaultSkinDescription = Text("What a hero wears when nobody looks."),
            DefaultSkinFrameTypeId = Plain, DefaultSkinGradeId = 1, DefaultSkinDetailsAssetId = AssetOf(Details), DefaultSkinEquipFxAssetId = AssetOf(Change), ShowCraftableSkinFilter = true, SkinGate = new() { NoOp = new() },
        });

        Skin("r2_fire_warden", AffinityID.Fire, "meadow", "Meadow Wick", "For keepers of very green lanterns.", grade: 1);
        Skin("r2_fire_warden", AffinityID.Fire, "frost", "Frost Wick", "The ninth lantern burns blue in winter.", grade: 2);
        Skin("r2_fire_warden", AffinityID.Fire, "rose", "Rose Wick", "The gardener has given up asking.", grade: 1);
        Skin("r2_fire_warden", AffinityID.Fire, "honey", "Honey Wick", "Please don't lean on the bees.", grade: 1);
        Skin("r2_fire_warden", AffinityID.Fire, "dusk", "Dusk Wick", "For the hour when nobody knows whether to light them.", grade: 2);
        var wisp = Skin("r2_fire_warden", AffinityID.Fire, "wisp", "Will-o'-Wisp", "She borrowed the marsh lights for one night. They have not asked for them back yet.", grade: 3);
        wisp.AnimatedHeroTemplatePrefabId = "skin_wisp";
        Data.TemplatePrefabs["skin_wisp"] = Members.Complete(new TemplatePrefab { AssetId = AssetOf("templates/skins/wisp") });
        Skin("r2_fire_warden", AffinityID.Fire, "ash", "Ash Wick", "What is left when the play is over.", grade: 2);
        Skin("r4_dark_herald", AffinityID.Dark, "ember", "Ember Quill", "Bad news, written in red.", grade: 3);
        Skin("r4_water_tamer", AffinityID.Water, "coral", "Coral Reef", "The dragon chose the colours.", grade: 2);
        Skin("r1_earth_nomad", AffinityID.Earth, "autumn", "Autumn Husk", "Please don't rake the beard.", grade: 1);
        Skin("r1_dark_moth", AffinityID.Dark, "luna", "Luna Moonmoth", "Borrowed from a much bigger moth.", grade: 2);
        Skin("r4_light_duellist", AffinityID.Light, "gala", "Gala Sparrow", "For duels with a dress code.", grade: 3);
    }

    private void Grade(int id, string name, string picture)
    {
        var icon = AssetOf($"pictures/icons/items/skins/{picture}");
        (Data.Grades ??= [])[id] = new(id, Text(name), icon, icon, icon, AssetOf($"pictures/ui/item_frame_{2 * id}"));
    }

    /// <summary>Adds a skin for all forms of a hero, and its shards.</summary>
    private Skin Skin(string hero, AffinityID affinity, string costume, string name, string description, int grade)
    {
        var (id, shard) = ($"{hero}_{costume}", $"shard_{hero}_{costume}");
        var portrait = AssetOf($"figures/heroes/{id}/portrait");
        Data.HeroAssets[id] = Members.Complete(new HeroAsset
        {
            HeroId = hero, AffinityId = affinity, AnimAssetPath = $"figures/heroes/{id}", PortraitAssetPath = portrait, CardAssetPath = portrait, BurnAssetPath = "pictures/burn",
        });
        Data.Skins[id] = Members.Complete(new Skin
        {
            SkinId = id, HeroIds = [hero], HeroAssetId = id, Display = Text(name), Description = Text(description), DisplayOrder = 10 * grade, GradeId = grade, CardFxId = grade > 1 ? Sheen : "",
            DetailsAssetId = grade == 3 ? AssetOf(RoyalDetails) : Details, EquipFxAssetId = Change, AutoDustAssetId = AssetOf(Dust),
            FrameTypeId = grade == 3 ? Fine : Plain, ShardCatalystId = shard, ShardCatalystAmount = Shards, CraftingRecipeId = id, DustCurrencyId = Currencies.Dust, DustAmount = 10 * grade, ShardDustAmount = grade,
        });
        Data.Catalysts[shard] = Members.Complete(new Catalyst
        {
            CatalystId = shard, Display = Text($"{name} Shard"), IconAssetId = portrait, DisplayOrder = Data.Catalysts.Count, RarityId = grade, GradeId = grade, FrameTypeId = Plain, SkinId = id,
        });
        Data.CraftingRecipes[id] = Members.Complete(new CraftingRecipe
        {
            Display = Text(name), Description = Text(description), CraftingRecipeType = CraftingRecipeType.ConsumeOnce, Gate2 = new() { NoOp = new() },
            ResultTitle = Text("A new costume!"), ResultBody = Text(name), ResultButton = Text("BRAVO"),
            IngredientTypes = [LootItemType.Catalyst], IngredientIds = [shard], IngredientAmounts = [Shards], HighlightedTypes = [LootItemType.Skin], HighlightedIds = [id], HighlightedAmounts = [1],
        });
        return Data.Skins[id];
    }

    public override void Revise()
    {
        foreach (var skin in Data.Skins.Values)
            skin.HeroIds = [.. Data.Heroes.Keys.Where(id => id == skin.HeroIds[0] || id.StartsWith($"{skin.HeroIds[0]}_e", StringComparison.Ordinal))];
    }
}
