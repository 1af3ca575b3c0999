using QV.Config;

namespace QV;

/// <summary>Shows heroes in their skins.</summary>
public sealed class SkinDetailsModel : SceneModel
{
    /// <summary>Where the screen was opened from.</summary>
    public enum SkinContext { Default, YourCollection, OtherCollection, Reward, Hero, Inventory, Store }

    public required Skin[] Skins { get; init; }
    public int SkinIndex { get; set; }

    /// <summary>The hero who can put them on, if the screen is about one.</summary>
    public Profile.Hero? OriginalHero { get; set; }

    /// <summary>Whether a skin that is shown is no longer new.</summary>
    public bool ClearNewSkins { get; init; }

    /// <summary>Whether the hero is the player's own.</summary>
    public bool IsYou { get; init; }

    public SkinContext ContextType { get; set; }

    /// <summary>The title, for skins in a store.</summary>
    public string StoreTitle { get; set; } = "";

    public Skin? CurrentSkin => Skins.ElementAtOrDefault(SkinIndex);

    public override Scene Scene => Scene.SkinDetails;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout =>
        ContextType == SkinContext.Hero ? NavigationBarLayout.TitleAndSubtitle : NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "SKIN_DETAILS";
    public override string AnalyticsDetails => CurrentSkin?.SkinId ?? "";
    public override string NavigationId => $"{OriginalHero?.HeroId}/{AnalyticsDetails}";

    public override string Title => ContextType switch
    {
        SkinContext.YourCollection => $"{SkinDetailsController.MY_SKINS_COLLECTION}",
        SkinContext.OtherCollection => $"{SkinDetailsController.PLAYER_SKINS_COLLECTION}",
        SkinContext.Reward => $"{SkinDetailsController.REWARD}",
        SkinContext.Hero => $"{OriginalHero?.ConfigHero.Display}",
        SkinContext.Inventory => $"{SkinDetailsController.SKINS_CODEX}",
        SkinContext.Store => StoreTitle,
        _ => $"{SkinDetailsController.SKIN_DETAILS}",
    };

    /// <param name="argument">The id of the skin. What follows after a slash is ignored.</param>
    [Place("SkinDetails")]
    public static SceneModel? ForSkin(string argument) =>
        ConfigManager.Data.Skins.TryGetValue(argument.Split('/')[0], out var skin) ? new SkinDetailsModel { Skins = [skin] } : null;
}
