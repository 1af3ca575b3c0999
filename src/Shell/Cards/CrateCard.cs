/*
 * Shows a crate as a picture card by handing its icon, name, amount and rarity to the inherited
 * Show.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CrateCard : PictureCard
{
    public void Setup(Crate crate, Component source, double amount, bool showScrim) => Show(crate.IconAsset, crate.Display, amount, showScrim, crate.RarityId);
}
