using Vantorial.Engine;

namespace QV;

/// <summary>Replaces the picture in the material of the drawable beside it.</summary>
public sealed class MonsterCutout : Component
{
    [Set] public Picture? Texture { get; set; }

    protected override void OnFirstFrame() => Object.Need<Drawable>().OwnMaterial.SetTexture("picture", Texture);
}
