using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CrateCard : ItemCard
{
    public void Setup(Crate crate, Component source, double amount, bool showScrim) => Show(crate.IconAssetId, AmountText(amount), showScrim);
}
