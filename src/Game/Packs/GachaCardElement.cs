using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a tile that follows the event of its pack.</summary>
public abstract class GachaCardElement : Component
{
    /// <param name="gachaOffer">Null if the tile shows something other than a pack.</param>
    public abstract void Setup(GachaOffer? gachaOffer);
}
