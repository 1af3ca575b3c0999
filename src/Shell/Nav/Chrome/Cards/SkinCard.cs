using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class SkinCard : ItemCard
{
    public Skin? LastConfiguredSkin { get; private set; }

    public void Setup(Skin skin, Component source, bool showScrim)
    {
        LastConfiguredSkin = skin;
        ShowHero(skin.HeroAssetId, "", showScrim);
    }
}
