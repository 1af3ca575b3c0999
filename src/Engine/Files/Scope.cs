namespace Vantorial.Engine;

/// <summary>Where names are looked for: first among one's own, then around.</summary>
internal sealed class Scope(Scope? outer)
{
    public static readonly Scope Outermost = new(null);

    public Scope? Outer { get; } = outer;
}
