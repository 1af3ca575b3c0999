using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Where a card is seen, whatever screen it belongs to.</summary>
/// <param name="Middle">In pixels of the screen.</param>
/// <param name="Size">In units.</param>
public readonly record struct CardPlace(Vector2 Middle, Vector2 Size)
{
    public static CardPlace Of(LayoutRect card) => new(card.World.Renderer.ToScreen(card, card.Box.Center), card.Size);
}
