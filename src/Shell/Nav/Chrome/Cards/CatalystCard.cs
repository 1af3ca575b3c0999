using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CatalystCard : ItemCard
{
    /// <param name="requiredAmount">0 where nothing is asked for.</param>
    public void Setup(Catalyst catalyst, Component source, long amount, long requiredAmount, bool showScrim) =>
        Show(catalyst.IconAssetId, requiredAmount >= 1 ? Util.Format("{0:N0}/{1:N0}", amount, requiredAmount) : Util.Format("{0:N0}", amount), showScrim);
}
