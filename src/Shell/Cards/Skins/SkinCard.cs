using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A card for a skin and the player's progress towards owning it.</summary>
public sealed class SkinCard : ItemCard<SkinCardElement>
{
    public Skin? LastConfiguredSkin { get; private set; }

    public void Setup(Skin? skin, Component source, bool showScrim)
    {
        LastConfiguredSkin = skin;
        foreach (var element in Elements) element.Setup(skin, source, showScrim ? Grey : Color.White);
    }

    public override void ResetForPool()
    {
        LastConfiguredSkin = null;
        base.ResetForPool();
    }
}
