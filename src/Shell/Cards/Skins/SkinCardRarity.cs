using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The badge of the skin's grade.</summary>
public sealed class SkinCardRarity : SkinCardElement
{
    public override void Setup(Skin? skin, Component source, Color scrimColor) =>
        ShowAsset(ConfigManager.Data.Assets.GetValueOrDefault(GradeOf(skin)?.GradeAssetId ?? ""), scrimColor);

    public override void Reset() => ResetAsset();
}
