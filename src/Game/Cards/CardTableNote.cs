using Vantorial.Engine;

namespace QV;

/// <summary>Stands in a section of a <see cref="CardTable"/> that has no cards: a text below the silhouette of what is missing.</summary>
public sealed class CardTableNote : Component
{
    [Set] public required Image Silhouette { get; init; }
    [Set] public required Label Words { get; init; }

    [Set] public required Picture Hero { get; init; }
    [Set] public required Picture Relic { get; init; }
    [Set] public required Picture Gambit { get; init; }
    [Set] public required Picture Scroll { get; init; }
    [Set] public required Picture Skin { get; init; }

    public void Show(string words, CardFilterSpec.CardType missing)
    {
        Words.Text = words;
        Silhouette.Picture = missing switch
        {
            CardFilterSpec.CardType.Relic => Relic,
            CardFilterSpec.CardType.Gambit => Gambit,
            CardFilterSpec.CardType.Scroll => Scroll,
            CardFilterSpec.CardType.Skin => Skin,
            _ => Hero,
        };
    }
}
