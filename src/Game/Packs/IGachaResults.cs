using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>An open screen that shows the contents of packs.</summary>
public interface IGachaResults
{
    /// <summary>Whether it shows this pack, and can open another one of it.</summary>
    bool CanSpin(GachaOffer offer);

    /// <summary>Opens the pack that is being bought.</summary>
    void Spin(OffersBuyResult purchase, LootBoxInfo? formerBox);
}
