using QV.Config;

namespace QV;

/// <summary>A pack before it is opened.</summary>
public sealed class GachaDetailsSceneModel(string gachaOfferId) : SceneModel
{
    public string GachaOfferId => gachaOfferId;

    /// <summary>The pack that is sold now: this one, or a later step. Null if a new configuration has removed it.</summary>
    public GachaOffer? Offer => ConfigManager.Data.GachaOffers.GetValueOrDefault(gachaOfferId) is { } offer ? offer.FirstValidStepUpOffer ?? offer : null;

    /// <summary>The showcases in their order, which is kept while the screen is in the history.</summary>
    public List<Showcase>? Showcases { get; set; }

    public int Page { get; set; }

    /// <summary>The screen that led here, and what it was about.</summary>
    public string Origin { get; private set; } = "";

    public override Scene Scene => Scene.GachaDetails;
    public override string Title => $"{Offer?.Name}";
    public override string Music => MusicTrack.Shop;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "GACHA_DETAILS";
    public override string AnalyticsDetails => gachaOfferId;

    [Place("GachaDetails")]
    public static SceneModel? Open(string id) => ConfigManager.Data.GachaOffers.ContainsKey(id) ? new GachaDetailsSceneModel(id) : null;

    public override void SetOrigin(Scene scene, string info) => Origin = Analytics.SerializedScreenDetails(scene, info);
}
