/*
 * Adds a skin to the hero view by supplying SkinId as the symbol that the base class reads.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetHeroWithSkinView : TemplateAssetHeroView
{
    [Set, TemplateSymbol(TemplateSymbolType.SkinCard)] public string SkinId { get; set; } = "";

    protected override string Skin => SkinId;
}
