/*
 * Tints the frame of a crate card and also hides it when there is no crate, because a null crate
 * interpolates to an empty name.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Hidden for items without a name.</summary>
public sealed class CrateCardFrame : CrateCardElement
{
    public override void Setup(Crate? crate, Component source, double amount, Color scrimColor)
    {
        Object.Active = $"{crate?.Display}" != "";
        TintImage(scrimColor);
    }
}
