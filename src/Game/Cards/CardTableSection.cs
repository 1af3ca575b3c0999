using Vantorial.Engine;

namespace QV;

/// <summary>A part of a <see cref="CardTable"/>: cards that the player can sort and filter, or a single object.</summary>
public sealed class CardTableSection
{
    /// <summary>Stays in view while its section does. The object is never replaced.</summary>
    public SceneObject? Header { get; init; }

    /// <summary>Shown in place of cards.</summary>
    public SceneObject? Content { get; init; }

    /// <summary>Filters and sorts the cards. If null, <see cref="Cards"/> are shown in their given order.</summary>
    public CardFilterSpec? Spec { get; init; }

    /// <summary>Heroes, relics, scrolls or skins.</summary>
    public IReadOnlyList<object> Cards { get; set; } = [];

    /// <summary>The text that is shown if there are no cards.</summary>
    public string NothingOwned { get; init; } = "";

    /// <summary>Sets up a card's overlays and its press handler.</summary>
    public Action<ItemCard, object>? SetupCard { get; init; }

    /// <summary>Applies the settings of the filter window.</summary>
    public void Filter(CardFilterSpec? chosen = null)
    {
        if (chosen is not null) Spec!.CopySettings(chosen);
        if (Spec is not null) Cards = Spec.FilterCards();
    }
}
