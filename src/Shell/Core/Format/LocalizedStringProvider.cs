using QV.Config;

namespace QV;

/// <summary>In the language that the player reads at that moment.</summary>
public sealed class LocalizedStringProvider(LocalizedString text) : AbstractStringProvider
{
    public override string ToString() => text.LocalizedValue ?? "";
}
