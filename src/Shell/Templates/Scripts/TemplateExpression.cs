using Vantorial.Engine;

namespace QV;

/// <summary>A computed symbol: <c>key="sale" expression="{old} - {new}"</c>.</summary>
[Owned]
public sealed class TemplateExpression
{
    [Set] public required string Key { get; init; }

    /// <summary>
    /// JavaScript with other symbols in braces. Those are strings, unless they are expressions themselves.
    /// </summary>
    [Set] public required string Expression { get; init; }
}
