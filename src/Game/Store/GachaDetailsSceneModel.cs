namespace QV;

public sealed class GachaDetailsSceneModel(string gachaOfferId) : PlaceModel(Scene.GachaDetails, "GACHA_DETAILS")
{
    public override string Title => $"{PlaceholderTitles.Shop}";

    public string GachaOfferId => gachaOfferId;

    /// <summary>The screen that led here, and what it was about.</summary>
    public string Origin { get; private set; } = "";

    public override string AnalyticsDetails => gachaOfferId;

    [Place("GachaDetails")]
    public static SceneModel? Open(string id) => ConfigManager.Data.GachaOffers.ContainsKey(id) ? new GachaDetailsSceneModel(id) : null;

    public override void SetOrigin(Scene scene, string info) => Origin = Analytics.SerializedScreenDetails(scene, info);
}
