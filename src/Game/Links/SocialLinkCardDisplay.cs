using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the link's name in the label beside it.</summary>
public sealed class SocialLinkCardDisplay : SocialLinkCardElement
{
    public override void Setup(SocialLink? socialLink, Component source)
    {
        if (socialLink is not null) Object.Need<Label>().Text = socialLink.Display.LocalizedValue ?? "";
    }
}
