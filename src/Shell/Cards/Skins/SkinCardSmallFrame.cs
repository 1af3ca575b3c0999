using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class SkinCardSmallFrame : SkinCardElement
{
    public override void Setup(Skin? skin, Component source, Color scrimColor) =>
        ShowAsset(ConfigManager.Data.Assets.GetValueOrDefault(GradeOf(skin)?.GradeFrameAssetId ?? ""), scrimColor);

    public override void Reset() => ResetAsset();
}
