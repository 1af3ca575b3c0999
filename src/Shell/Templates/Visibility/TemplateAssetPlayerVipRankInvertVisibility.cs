using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetPlayerVipRankInvertVisibility : TemplateAssetPlayerVipRankVisibility
{
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) => base.IsShown(view) != Invert;
}
