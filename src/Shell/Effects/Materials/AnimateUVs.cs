using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Scrolls the texture of the drawable beside it endlessly. The material has to use the texture.</summary>
public sealed class AnimateUVs : Component, IUpdate
{
    private const string Main = "picture";

    /// <summary>Texture widths and heights per second, to the left and down.</summary>
    [Set] public Vector2 UvPerSecond { get; set; }

    public void Update()
    {
        foreach (var component in Object.Components)
        {
            if (component is not Drawable { Material: not null } drawable || !component.IsAlive() || !drawable.Material.Has(Main)) continue;
            var offset = drawable.OwnMaterial.GetTextureOffset(Main) + UvPerSecond * Clock.Delta;
            // Textures repeat at 1. Keeping the offset below that preserves its precision.
            drawable.OwnMaterial.SetTextureOffset(Main, offset - new Vector2(MathF.Floor(offset.X), MathF.Floor(offset.Y)));
        }
    }
}
