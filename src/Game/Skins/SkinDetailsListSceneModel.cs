using QV.Config;

namespace QV;

/// <summary>Lists the skins of one hero, with its own look before them.</summary>
public sealed class SkinDetailsListSceneModel : SceneModel, IStaticLocalizer
{
    private static readonly LocalizedString SKIN_DETAILS_LIST = LocalizedString.CreateString("Skin Details List");

    public required Profile.Hero OriginalHero { get; init; }
    public required Skin[] Skins { get; init; }

    /// <summary>Whether the hero is the player's own.</summary>
    public bool IsYou { get; init; }

    public override Scene Scene => Scene.SkinDetailsList;
    public override string Title => $"{SKIN_DETAILS_LIST}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "SKIN_DETAILS_LIST";
    public override string AnalyticsDetails => OriginalHero.ConfigHeroId;

    public static SkinDetailsListSceneModel ModelSkinDetailsList(IEnumerable<Skin> skins, Profile.Hero originalHero, bool isYou) =>
        new() { OriginalHero = originalHero, IsYou = isYou, Skins = [Skin.CreateDefaultSkin(ConfigManager.Data, originalHero.ConfigHero), .. skins] };
}
