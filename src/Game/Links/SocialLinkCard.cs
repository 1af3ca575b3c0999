using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Sets up all elements below it with one link.</summary>
public sealed class SocialLinkCard : Component
{
    public void Setup(SocialLink? socialLink, AssetLoader? loader = null)
    {
        foreach (var element in Object.GetAllBelow<SocialLinkCardElement>(inactiveToo: true)) element.Setup(socialLink, this);
    }
}
