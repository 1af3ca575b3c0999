using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one link in all the elements below it.</summary>
public sealed class SocialLinkCard : Component
{
    public void Setup(SocialLink? socialLink, AssetLoader? loader = null)
    {
        foreach (var element in Object.GetAllBelow<SocialLinkCardElement>(inactiveToo: true)) element.Setup(socialLink, this);
    }
}
