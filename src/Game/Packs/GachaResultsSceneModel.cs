using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows all contents of a pack at once, as cards that the player can take, turn and put back.</summary>
public sealed class GachaResultsSceneModel(GachaOffer offer, OffersBuyResult purchase, LootBoxInfo? lootBoxInfo, string origin)
    : GachaResultsModel(offer, purchase, lootBoxInfo, origin)
{
    public override Scene Scene => Scene.GachaResults;
}
