using Vantorial.Engine;

namespace QV;

/// <summary>Gives an effect a tag. In a callout, it marks a place for the picture of a gem.</summary>
public sealed class GemVFXTag : Component, GemVFX
{
    [Set] public string VfxType { get; set; } = "";
}
