namespace Vantorial.Engine;

/// <summary>A named effect with named values. Drawables may share one; <see cref="Copy"/> makes one's own.</summary>
public sealed class Material
{
    public required string Effect { get; init; }

    public Material Copy() => new() { Effect = Effect };
}
