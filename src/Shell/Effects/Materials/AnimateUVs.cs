using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets the picture of what is painted beside it flow, without an end. It needs a material that shows the picture.</summary>
public sealed class AnimateUVs : Component, IUpdate
{
    private const string Main = "picture";

    /// <summary>Parts of the picture in a second, to the left and down.</summary>
    [Set] public Vector2 UvPerSecond { get; set; }

    public void Update()
    {
        foreach (var it in Object.Components)
        {
            if (it is not Drawable { Material: not null } drawable || !it.IsAlive() || !drawable.Material.Has(Main)) continue;
            var offset = drawable.OwnMaterial.GetTextureOffset(Main) + UvPerSecond * Clock.Delta;
            // Pictures repeat after 1. Kept below that, the offset never loses its digits.
            drawable.OwnMaterial.SetTextureOffset(Main, offset - new Vector2(MathF.Floor(offset.X), MathF.Floor(offset.Y)));
        }
    }
}
