using QV.Config;

namespace QV;

/// <summary>A row of the filter window. Rows with the same filter and the same id are equal.</summary>
/// <param name="spec">The id of the card filter that the row was made from; empty for the built-in rows.</param>
public sealed class CardFilterType(FilterType filterType, LocalizedString label, LocalizedString selectText, string spec = "")
    : IEquatable<CardFilterType>, IStaticLocalizer
{
    public static readonly LocalizedString NO_FILTER = LocalizedString.Create("NO_FILTER", "No Filter");
    public static readonly LocalizedString UNAVAILABLE = LocalizedString.Create("UNAVAILABLE", "Show Unavailable Heroes");
    public static readonly LocalizedString EVOLVABLE = LocalizedString.Create("EVOLVABLE", "Only Evolvable Heroes");
    public static readonly LocalizedString CRAFTABLE = LocalizedString.Create("CRAFTABLE", "Only Craftable Skins");
    public static readonly LocalizedString OWNED = LocalizedString.Create("OWNED", "Only Owned Skins");
    public static readonly LocalizedString SKINNABLE = LocalizedString.Create("SKINNABLE", "Only Heroes with Skins");

    public static readonly CardFilterType Unavailable = new(FilterType.Unavailable, UNAVAILABLE, new());
    public static readonly CardFilterType Evolvable = new(FilterType.Evolvable, EVOLVABLE, new());
    public static readonly CardFilterType Craftable = new(FilterType.Craftable, CRAFTABLE, new());
    public static readonly CardFilterType Owned = new(FilterType.Owned, OWNED, new());
    public static readonly CardFilterType Skinnable = new(FilterType.Skinnable, SKINNABLE, new());

    public FilterType FilterType => filterType;
    public string Spec => spec;
    public LocalizedString Label => label;

    /// <summary>The title of its list of choices.</summary>
    public LocalizedString SelectText => selectText;

    public bool Equals(CardFilterType? other) => other is not null && other.FilterType == filterType && other.Spec == spec;

    public override bool Equals(object? other) => Equals(other as CardFilterType);

    public override int GetHashCode() => HashCode.Combine(filterType, spec);
}
