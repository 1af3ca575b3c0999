using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Copies values from the material of the nearest ancestor with the same tag, so that a part attached to a hero
/// shares the hero's material effects.
/// </summary>
public sealed class CopyMaterialProperties : Component
{
    [Set] public QVMaterialProperty[] Properties { get; set; } = [];

    public void CopyProperties()
    {
        var source = Transform.FindParent(above => above.Object.Tag == Object.Tag && above.Get<Drawable>()?.Material is not null);
        if (source?.Get<Drawable>() is not { } from) return;
        foreach (var component in Object.Components)
        {
            if (component is not Drawable { Material: not null } to || !to.IsAlive()) continue;
            foreach (var property in Properties)
                if (from.Material!.Has(property.Name) && to.Material.Has(property.Name)) SetProperty(from.Material, to.OwnMaterial, property);
        }
    }

    /// <summary>Values of an unexpected type are logged and not copied.</summary>
    public void SetProperty(Material src, Material dst, QVMaterialProperty property)
    {
        var name = property.Name;
        try
        {
            switch (property.Type)
            {
                case ShaderPropertyType.Color: dst.Set(name, src.Get<Color>(name)); break;
                case ShaderPropertyType.Float: dst.Set(name, src.Get<float>(name)); break;
                case ShaderPropertyType.Int: dst.Set(name, src.Get<int>(name)); break;
                case ShaderPropertyType.Matrix: dst.Set(name, src.Get<Matrix4x4>(name)); break;
                case ShaderPropertyType.Tex: dst.SetTexture(name, src.GetTexture(name)); break;
                case ShaderPropertyType.TexOffset: dst.SetTextureOffset(name, src.GetTextureOffset(name)); break;
                case ShaderPropertyType.TexScale: dst.SetTextureScale(name, src.GetTextureScale(name)); break;
                case ShaderPropertyType.Vector: dst.Set(name, src.Get<Vector4>(name)); break;
            }
        }
        catch (ArgumentException)
        {
            World.Log.Error($"Could not copy property {name} from {src.Effect.Name} to {dst.Effect.Name}");
        }
    }

    protected override void OnEnabled() => CopyProperties();
    protected override void OnFirstFrame() => CopyProperties();
}
