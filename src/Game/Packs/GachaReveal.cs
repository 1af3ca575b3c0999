using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Opens the screen that shows what was in a pack.</summary>
public static class GachaReveal
{
    /// <summary>Whether the screen opens at the press. Otherwise it opens after the purchase, which can fail for other reasons than the connection.</summary>
    public static bool OpensAtOnce(GachaOffer offer) => !offer.IsIAP && !offer.IsGuildLootBox();

    /// <param name="formerBox">The loot box before the purchase.</param>
    /// <param name="origin">The screen on which the player bought the pack, for analytics.</param>
    public static void PushRevealSceneForGachaOffer(GachaOffer offer, OffersBuyResult purchase, LootBoxInfo? formerBox, string origin)
    {
        ModalManager.Instance.ClearAllDismissibleModals();
        if (SceneManager.Instance.SceneController is IGachaResults open && open.CanSpin(offer)) open.Spin(purchase, formerBox);
        else SceneManager.Instance.PushScene(ModelOf(offer, purchase, formerBox, origin), forcePush: true);
    }

    private static GachaResultsModel ModelOf(GachaOffer offer, OffersBuyResult purchase, LootBoxInfo? formerBox, string origin) =>
        offer.GachaRevealType == GachaRevealType.Modern
            ? new GachaResultsModernSceneModel(offer, purchase, formerBox, origin)
            : new GachaResultsSceneModel(offer, purchase, formerBox, origin);
}
