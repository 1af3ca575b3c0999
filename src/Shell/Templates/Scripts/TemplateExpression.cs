using Vantorial.Engine;

namespace QV;

/// <summary>A symbol that is worked out: <c>key="sale" expression="{old} - {new}"</c>.</summary>
[Owned]
public sealed class TemplateExpression
{
    [Set] public required string Key { get; init; }

    /// <summary>JavaScript, with other symbols in braces. They are texts there, unless they are expressions too.</summary>
    [Set] public required string Expression { get; init; }
}
