using QV.Config;

namespace QV;

/// <summary>A pack before it is opened.</summary>
public sealed class GachaDetailsSceneModel(string gachaOfferId) : SceneModel
{
    private string? _lastOfferId;

    public string GachaOfferId => gachaOfferId;

    /// <summary>
    /// The pack that is sold now: this one, a later step, or the one for other players that it is linked with. Null if a
    /// new configuration has removed it.
    /// </summary>
    public GachaOffer? Offer => StepOf(gachaOfferId) is { } offer
        ? StepOf(offer.LinkedGachaOfferId) is { ValidShowConditions: true } linked && !offer.ValidShowConditions ? linked : offer
        : null;

    public string ActiveGachaOfferId => Offer?.GachaOfferId ?? gachaOfferId;

    public bool IsVipExclusive => Offer?.Gate2.IsVipExclusive() == true;

    /// <summary>The showcases of the offer. Their order is kept while the screen is in the history.</summary>
    public List<Showcase> Showcases
    {
        get
        {
            if (_lastOfferId == ActiveGachaOfferId) return field;
            (_lastOfferId, ShowcaseIndex) = (ActiveGachaOfferId, 0);
            return field = Offer?.RandomizedShowcases(Vantorial.Engine.World.Current.Random) ?? [];
        }
    } = [];

    public int ShowcaseIndex { get; set; }

    /// <summary>The screen that led here, and what it was about. Empty if it is unknown, as after a link.</summary>
    public string Origin { get; private set; } = "";

    public override Scene Scene => Scene.GachaDetails;
    public override string Title => $"{Offer?.Name}";
    public override string Music => MusicTrack.Shop;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => IsVipExclusive ? NavigationBarLayout.VipTitleOnly : NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "GACHA_DETAILS";
    public override string AnalyticsDetails => ActiveGachaOfferId;
    public override bool IsOver => Offer is null;

    [Place("GachaDetails")]
    public static SceneModel? Open(string id) => ConfigManager.Data.GachaOffers.ContainsKey(id) ? new GachaDetailsSceneModel(id) : null;

    public override void SetOrigin(Scene scene, string info) =>
        Origin = scene == Scene.Unknown ? "" : Analytics.SerializedScreenDetails(scene, info);

    /// <summary>Returns the same screen for the pack that is sold now.</summary>
    internal GachaDetailsSceneModel ForActiveOffer() => new(ActiveGachaOfferId) { Origin = Origin };

    private static GachaOffer? StepOf(string? id) =>
        ConfigManager.Data.GachaOffers.GetValueOrDefault(id ?? "") is { } offer ? offer.FirstValidStepUpOffer ?? offer : null;
}
