using Vantorial.Engine;

namespace QV;

/// <summary>A value of a material, by its name in the shader.</summary>
[Owned]
public sealed class QVMaterialProperty
{
    [Set] public required string Name { get; set; }
    [Set] public ShaderPropertyType Type { get; set; }
}
