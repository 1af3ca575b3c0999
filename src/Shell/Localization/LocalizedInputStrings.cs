using QV.Config;

namespace QV;

/// <summary>Texts for the remaining number of characters. The caller uses the singular form for 1 alone.</summary>
public sealed class LocalizedInputStrings : IStaticLocalizer
{
    public static readonly LocalizedString CHARACTERS_LEFT_SINGLE_FORMAT = LocalizedString.Create("CHARACTERS_LEFT_SINGLE_FORMAT", "{0} character left");
    public static readonly LocalizedString CHARACTERS_LEFT_PLURAL_FORMAT = LocalizedString.Create("CHARACTERS_LEFT_PLURAL_FORMAT", "{0} characters left");
    public static readonly LocalizedString CHARACTERS_MAX_SINGLE_FORMAT = LocalizedString.Create("CHARACTERS_MAX_SINGLE_FORMAT", "max {0} character");
    public static readonly LocalizedString CHARACTERS_MAX_PLURAL_FORMAT = LocalizedString.Create("CHARACTERS_MAX_PLURAL_FORMAT", "max {0} characters");
    public static readonly LocalizedString CHARACTERS_MIN_SINGLE_FORMAT = LocalizedString.Create("CHARACTERS_MIN_SINGLE_FORMAT", "min {0} character");
    public static readonly LocalizedString CHARACTERS_MIN_PLURAL_FORMAT = LocalizedString.Create("CHARACTERS_MIN_PLURAL_FORMAT", "min {0} characters");
}
