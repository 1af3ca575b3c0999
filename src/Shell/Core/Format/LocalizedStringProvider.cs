using QV.Config;

namespace QV;

/// <summary>Returns the text in the current language.</summary>
public sealed class LocalizedStringProvider(LocalizedString text) : AbstractStringProvider
{
    public override string ToString() => text.LocalizedValue ?? "";
}
