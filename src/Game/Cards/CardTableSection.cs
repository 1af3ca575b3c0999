using Vantorial.Engine;

namespace QV;

/// <summary>A part of a <see cref="CardTable"/>: cards that the player can sort and filter, or a single object.</summary>
public sealed class CardTableSection
{
    /// <summary>Stays in view while its section does. It is the same object all the time.</summary>
    public SceneObject? Header { get; init; }

    /// <summary>Shown in place of cards.</summary>
    public SceneObject? Content { get; init; }

    /// <summary>Which cards there are, and in which order. Without one, <see cref="Cards"/> are as they were given.</summary>
    public CardFilterSpec? Spec { get; init; }

    /// <summary>Heroes, relics, scrolls or skins.</summary>
    public IReadOnlyList<object> Cards { get; set; } = [];

    /// <summary>Said when there are no cards at all.</summary>
    public string NothingOwned { get; init; } = "";

    /// <summary>Sets up what a card shows beyond its item, and what a press does.</summary>
    public Action<ItemCard, object>? Dress { get; init; }

    /// <summary>Takes over what the player has chosen in the filter window.</summary>
    public void Filter(CardFilterSpec? chosen = null)
    {
        if (chosen is not null) Spec!.CopySettings(chosen);
        if (Spec is not null) Cards = Spec.FilterCards();
    }
}
