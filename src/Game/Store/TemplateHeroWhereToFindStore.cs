using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the first store offer that sells a hero. Hides its object if there is none.</summary>
public sealed class TemplateHeroWhereToFindStore : TemplateStoreOffer
{
    [Set, TemplateSymbol(TemplateSymbolType.HeroCard)] public string HeroId { get; set; } = "";

    protected override StoreInventoryItem? FindItem(ITemplateSource view)
    {
        if (!Data.Heroes.TryGetValue(view.Value(HeroId), out var hero)) return null;
        // Packs are shown only if nothing sells the hero directly.
        return hero.WhereToFindCards.MinBy(static item => item.DisplayOrder)
            ?? StoreUtil.GetAvailableItems(StoreUtil.GetActiveItems(hero.WhereToFindGachas, OfferType.Gacha), OfferType.Gacha)
                .MinBy(static item => item.DisplayOrder);
    }
}
