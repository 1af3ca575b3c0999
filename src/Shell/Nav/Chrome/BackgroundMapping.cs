using Vantorial.Engine;

namespace QV;

/// <summary>A background of the chrome scene.</summary>
[Owned]
public sealed class BackgroundMapping
{
    [Set] public string Name { get; set; } = "";
    [Set] public Picture? Sprite { get; set; }
}
