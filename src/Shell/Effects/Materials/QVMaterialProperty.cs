using Vantorial.Engine;

namespace QV;

/// <summary>One value of a material, by the name that its effect gives it.</summary>
[Owned]
public sealed class QVMaterialProperty
{
    [Set] public required string Name { get; set; }
    [Set] public ShaderPropertyType Type { get; set; }
}
