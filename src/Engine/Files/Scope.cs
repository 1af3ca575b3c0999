namespace Vantorial.Engine;

/// <summary>A scope of object ids. Lookups that fail continue in the outer scope.</summary>
internal sealed class Scope(Scope? outer)
{
    public static readonly Scope Outermost = new(null);

    public Scope? Outer { get; } = outer;
}
