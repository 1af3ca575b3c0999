using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows the contents of a pack one after another, and then all of them in a table.</summary>
public sealed class GachaResultsModernSceneModel(GachaOffer offer, OffersBuyResult purchase, LootBoxInfo? lootBoxInfo, string origin)
    : GachaResultsModel(offer, purchase, lootBoxInfo, origin)
{
    public override Scene Scene => Scene.GachaResultsModern;

    /// <summary>A loot box has a text of its own in place of the title.</summary>
    public override ChromeLayout RevealedLayout => GachaOffer.IsLootBox() ? ChromeLayout.GamerHudBar : base.RevealedLayout;
}
