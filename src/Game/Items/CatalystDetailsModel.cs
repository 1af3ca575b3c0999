namespace QV;

/// <summary>Shows the player's amount of a catalyst, and its sources.</summary>
public sealed class CatalystDetailsModel(string catalystId, long requiredAmount = 0) : SceneModel
{
    public string CatalystId => catalystId;

    /// <summary>The required amount, or 0.</summary>
    public long RequiredAmount => requiredAmount;

    public override Scene Scene => Scene.CatalystDetails;
    public override string Title => $"{ConfigManager.Data.Catalysts.GetValueOrDefault(catalystId)?.Display}".ToCapitals();
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "CATALYST_DETAILS";
    public override string AnalyticsDetails => catalystId;
    public override bool IsOver => !ConfigManager.Data.Catalysts.ContainsKey(catalystId);

    [Place("CatalystBalance")]
    public static SceneModel? ForBalance(string id) => ConfigManager.Data.Catalysts.ContainsKey(id) ? new CatalystDetailsModel(id) : null;

    /// <param name="argument">"catalyst/amount"</param>
    [Place("CatalystRequirement"), Place("CatalystRewards")]
    public static SceneModel? ForRequirement(string argument) =>
        argument.Split('/') is [var id, var number, ..] && ConfigManager.Data.Catalysts.ContainsKey(id) && long.TryParse(number, out var amount)
            ? new CatalystDetailsModel(id, amount)
            : null;

    /// <summary>For cards, whose amount is no requirement.</summary>
    [Place("CatalystDetails")]
    public static SceneModel? ForCard(string argument) => ForBalance(argument.Split('/')[0]);
}
