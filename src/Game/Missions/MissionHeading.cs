using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The title of screens that lead to a mission: the instruction, the mission's name, and the player's amount of the currency that it costs.</summary>
internal static class MissionHeading
{
    private const string Template = "allies/heading";

    public static void Show(NavigationBar bar, LocalizedString title, AllyMission mission) =>
        Show(bar, title, mission.Display, affinity: null, mission.CostCurrencyId);

    /// <summary>Leaves out currencies that are shown above the bar.</summary>
    public static void Show(NavigationBar bar, LocalizedString title, Mission mission) =>
        Show(bar, title, mission.Display, ConfigManager.Data.Affinities[mission.AffinityId],
            GamerHudBar.CurrencyShownOnBar(mission.CurrencyId) ? null : mission.CurrencyId);

    private static void Show(NavigationBar bar, LocalizedString title, LocalizedString name, Affinity? affinity, string? currencyId)
    {
        bar.TitleOnlyText.Object.Active = bar.LeftDecoration.Object.Active = bar.RightDecoration.Object.Active = false;
        foreach (var old in bar.MiddleContainer.Children.ToList()) old.Destroy();
        var item = bar.MiddleContainer.Make(Template).Need<NavigationBarMiddleTextImage>();
        item.Title.Text = $"{title}";
        item.LeftSubtitle.Text = $"{name}";
        item.LeftImage.Object.Active = affinity is not null;
        if (affinity is not null) item.LeftImage.Object.GetOrAdd<AsyncImage>().Setup(affinity.IconAsset);
        var currency = ConfigManager.Data.Currencies.GetValueOrDefault(currencyId ?? "");
        item.RightImage.Object.Active = item.RightSubtitle.Object.Active = currency is not null;
        if (currency is not null)
        {
            item.RightImage.Object.GetOrAdd<AsyncImage>().Setup(currency.Asset);
            item.RightSubtitle.Object.GetOrAdd<TemplateAssetCurrencyText>().ShowBalance(currency);
        }
        item.UpdatePadding();
    }
}
