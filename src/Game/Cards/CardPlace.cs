using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The position of a card, independent of its screen.</summary>
/// <param name="Middle">In screen pixels.</param>
/// <param name="Size">In units.</param>
public readonly record struct CardPlace(Vector2 Middle, Vector2 Size)
{
    public static CardPlace Of(LayoutRect card) => new(card.World.Renderer.ToScreen(card, card.Box.Center), card.Size);
}
