using QV.Profile;

namespace QV.Config;

public partial class Skin
{
    /// <summary>Whether it stands for the hero's own look. The configuration has no such skins.</summary>
    public bool IsDefaultSkin => SkinId == ProfileConstants.NoSkin;

    /// <summary>Creates the skin that stands for a hero's own look, so that it can be listed with the others.</summary>
    public static Skin CreateDefaultSkin(Data data, Hero hero)
    {
        var settings = data.SkinSettings!;
        return new()
        {
            SkinId = ProfileConstants.NoSkin, HeroIds = [hero.HeroId!], HeroAssetId = hero.HeroId!, CardFxId = "", Display = settings.DefaultSkinName,
            Description = settings.DefaultSkinDescription,
            GradeId = settings.DefaultSkinGradeId, FrameTypeId = settings.DefaultSkinFrameTypeId, DetailsAssetId = settings.DefaultSkinDetailsAssetId,
            DetailsTemplateIds = [data.CraftingRecipeSettings.FakeCraftingRecipe], InfoSceneLocation = settings.DefaultInfoSceneLocation,
            GachaRevealFXAssetId = "", DustCurrencyId = "", AutoDustAssetId = "", AutoDustTemplateIds = [],
        };
    }
}
