using QV.Config;

namespace QV;

/// <summary>The state of a row that is only on or off. These are the only two instances.</summary>
public sealed class FilterBoolean : ICardFilter, IStaticLocalizer
{
    public static readonly LocalizedString TRUTH = LocalizedString.Create("TRUE", "True");
    public static readonly LocalizedString FALTH = LocalizedString.Create("FALSE", "False");

    public static readonly FilterBoolean True = new(TRUTH);
    public static readonly FilterBoolean False = new(FALTH);

    private FilterBoolean(LocalizedString display) => Display = display;

    public LocalizedString Display { get; }
    public Asset? IconAsset => null;

    public static FilterBoolean Of(bool value) => value ? True : False;

    public bool Equals(ICardFilter? other) => ReferenceEquals(this, other);
}
