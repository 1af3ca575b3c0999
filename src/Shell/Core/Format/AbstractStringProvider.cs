using System.Diagnostics.CodeAnalysis;
using QV.Config;

namespace QV;

/// <summary>
/// A text that is computed when it is read. Strings and localised strings convert to it implicitly.
/// </summary>
public abstract class AbstractStringProvider
{
    public abstract override string ToString();

    [return: NotNullIfNotNull(nameof(text))]
    public static implicit operator AbstractStringProvider?(string? text) => text is null ? null : new StringProvider(text);

    public static implicit operator AbstractStringProvider(LocalizedString text) => new LocalizedStringProvider(text);

    public static implicit operator string(AbstractStringProvider provider) => provider.ToString();
}
