using QV.Config;

namespace QV;

/// <summary>The texts of the sale screen for one kind of card.</summary>
/// <param name="Singular">The confirmation for a single card, with its amount and price.</param>
internal sealed record SellTexts(LocalizedString Title, LocalizedString Singular, LocalizedString Plural, LocalizedString SortTitle) : IStaticLocalizer
{
    private static readonly LocalizedString SELL_HERO_TITLE = LocalizedString.Create("SELL_HERO_TITLE", "Sell Heroes");
    private static readonly LocalizedString ARE_YOU_SURE_SINGULAR = LocalizedString.Create("ARE_YOU_SURE_SINGULAR",
        "Are you sure you want to sell {0:N0} Hero? You will receive:\n\n{1}\nThis action cannot be undone.");
    private static readonly LocalizedString ARE_YOU_SURE_PLURAL = LocalizedString.Create("ARE_YOU_SURE_PLURAL",
        "Are you sure you want to sell these {0:N0} Heroes? You will receive:\n\n{1}\nThis action cannot be undone.");
    private static readonly LocalizedString SELL_RELIC_TITLE = LocalizedString.Create("SELL_RELIC_TITLE", "Sell Relics");
    private static readonly LocalizedString ARE_YOU_SURE_RELIC_SINGULAR = LocalizedString.Create("ARE_YOU_SURE_RELIC_SINGULAR",
        "Are you sure you want to sell {0:N0} Relic? You will receive:\n\n{1}\nThis action cannot be undone.");
    private static readonly LocalizedString ARE_YOU_SURE_RELIC_PLURAL = LocalizedString.Create("ARE_YOU_SURE_RELIC_PLURAL",
        "Are you sure you want to sell these {0:N0} Relics? You will receive:\n\n{1}\nThis action cannot be undone.");
    private static readonly LocalizedString SellGambits = LocalizedString.CreateString("Sell Gambits");
    private static readonly LocalizedString SureGambitSingular =
        LocalizedString.CreateString("Are you sure you want to sell {0:N0} Gambit? You will receive:\n\n{1}\nThis action cannot be undone.");
    private static readonly LocalizedString SureGambitPlural =
        LocalizedString.CreateString("Are you sure you want to sell these {0:N0} Gambits? You will receive:\n\n{1}\nThis action cannot be undone.");
    private static readonly LocalizedString SELL_SCROLL_TITLE = LocalizedString.Create("SELL_SCROLL_TITLE", "Sell Scrolls");
    private static readonly LocalizedString ARE_YOU_SURE_SCROLL_SINGULAR = LocalizedString.Create("ARE_YOU_SURE_SCROLL_SINGULAR",
        "Are you sure you want to sell {0:N0} Scroll? You will receive:\n\n{1}\nThis action cannot be undone.");
    private static readonly LocalizedString ARE_YOU_SURE_SCROLL_PLURAL = LocalizedString.Create("ARE_YOU_SURE_SCROLL_PLURAL",
        "Are you sure you want to sell these {0:N0} Scrolls? You will receive:\n\n{1}\nThis action cannot be undone.");

    public static SellTexts For(SellSelectionModel.SellMode mode) => mode switch
    {
        SellSelectionModel.SellMode.Hero => new(SELL_HERO_TITLE, ARE_YOU_SURE_SINGULAR, ARE_YOU_SURE_PLURAL, CardFilterModalModel.SORT_HEROES),
        SellSelectionModel.SellMode.Relic => new(SELL_RELIC_TITLE, ARE_YOU_SURE_RELIC_SINGULAR, ARE_YOU_SURE_RELIC_PLURAL, CardFilterModalModel.SORT_RELICS),
        SellSelectionModel.SellMode.Gambit => new(SellGambits, SureGambitSingular, SureGambitPlural, CardFilterModalModel.SORT_GAMBITS),
        _ => new(SELL_SCROLL_TITLE, ARE_YOU_SURE_SCROLL_SINGULAR, ARE_YOU_SURE_SCROLL_PLURAL, CardFilterModalModel.SORT_SCROLLS),
    };
}
