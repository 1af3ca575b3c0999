using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The title of screens that lead to a mission: the instruction, the mission's name, and the player's amount of the currency that it costs.</summary>
internal static class MissionHeading
{
    private const string Template = "allies/heading";

    public static void Show(NavigationBar bar, LocalizedString title, AllyMission mission, AssetLoader loader) =>
        Show(bar, title, mission.Display, affinity: null, mission.CostCurrencyId, loader);

    /// <summary>Leaves out currencies that are shown above the bar.</summary>
    public static void Show(NavigationBar bar, LocalizedString title, Mission mission, AssetLoader loader) =>
        Show(bar, title, mission.Display, ConfigManager.Data.Affinities[mission.AffinityId],
            GamerHudBar.CurrencyShownOnBar(mission.CurrencyId) ? null : mission.CurrencyId, loader);

    /// <summary>Shows how much the player has of a currency. The amount of one that recharges is updated while it is in view.</summary>
    /// <param name="source">Provides the symbols of the text.</param>
    public static void ShowAmount(Label label, Currency currency, AssetLoader loader, ITemplateSource source)
    {
        if (currency.RechargeRate >= 1)
        {
            label.Text = "{amount:+}/{max:+}";
            label.Object.Add(new TemplateAssetCurrencyText { CurrencyId = currency.CurrencyId }).Setup(loader, source, label);
            return;
        }
        var balance = ProfileManager.Player!.Currencies?.GetValueOrDefault(currency.CurrencyId);
        label.Text = currency.MaxValue >= 1
            ? Util.Format("{0:+}/{1:+}", balance?.Amount ?? 0, balance?.Max ?? currency.MaxValue)
            : Util.Format("{0:+}", balance?.Amount ?? 0);
    }

    private static void Show(NavigationBar bar, LocalizedString title, LocalizedString name, Affinity? affinity, string? currencyId, AssetLoader loader)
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
            ShowAmount(item.RightSubtitle, currency, loader, item);
        }
        item.UpdatePadding();
    }
}
