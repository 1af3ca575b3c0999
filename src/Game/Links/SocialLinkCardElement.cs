using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>An element of a card for an external link. The owner of the card sets the link on all elements.</summary>
public abstract class SocialLinkCardElement : Component
{
    /// <param name="source">Runs the element's routines.</param>
    public abstract void Setup(SocialLink? socialLink, Component source);
}
