using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a card that leads out of the game. Who shows the card tells all its parts which link it is.</summary>
public abstract class SocialLinkCardElement : Component
{
    /// <param name="source">Runs its routines.</param>
    public abstract void Setup(SocialLink? socialLink, Component source);
}
