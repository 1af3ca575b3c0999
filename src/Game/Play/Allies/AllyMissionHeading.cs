using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The title of the screens that send an ally: the instruction, the mission's name, and the player's amount of the currency that it costs.</summary>
internal static class AllyMissionHeading
{
    private const string Template = "allies/heading";

    public static void Show(NavigationBar bar, LocalizedString title, AllyMission mission, AssetLoader loader)
    {
        bar.TitleOnlyText.Object.Active = bar.LeftDecoration.Object.Active = bar.RightDecoration.Object.Active = false;
        foreach (var old in bar.MiddleContainer.Children.ToList()) old.Destroy();
        var item = bar.MiddleContainer.Make(Template).Need<NavigationBarMiddleTextImage>();
        item.Title.Text = $"{title}";
        item.LeftImage.Object.Active = false;
        item.LeftSubtitle.Text = $"{mission.Display}";
        var currency = ConfigManager.Data.Currencies[mission.CostCurrencyId];
        item.RightImage.Object.GetOrAdd<AsyncImage>().Setup(currency.Asset);
        var (isRecharging, hasLimit) = (currency.RechargeRate >= 1, currency.MaxValue >= 1);
        if (isRecharging)
        {
            // The amount changes while the player looks at it.
            item.RightSubtitle.Text = "{amount:+}/{max:+}";
            item.RightSubtitle.Object.Add(new TemplateAssetCurrencyText { CurrencyId = currency.CurrencyId }).Setup(loader, item, item);
        }
        else
        {
            var balance = ProfileManager.Player!.Currencies?.GetValueOrDefault(currency.CurrencyId);
            item.RightSubtitle.Text = hasLimit ? Util.Format("{0:+}/{1:+}", balance?.Amount ?? 0, balance?.Max ?? currency.MaxValue) : Util.Format("{0:+}", balance?.Amount ?? 0);
        }
        item.UpdatePadding();
    }
}
