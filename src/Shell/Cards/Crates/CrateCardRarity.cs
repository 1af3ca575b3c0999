using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the crate's stars, which are its children.</summary>
public sealed class CrateCardRarity : CrateCardElement
{
    public override void Setup(Crate? crate, Component source, double amount, Color scrimColor) =>
        new CardRarity(Object).UpdateWithRarity(crate?.RarityId ?? 0, scrimColor);
}
