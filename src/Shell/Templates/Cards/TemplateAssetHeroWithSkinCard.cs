/*
 * Adds a skin to the hero card by supplying SkinId as the symbol that the base class reads.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetHeroWithSkinCard : TemplateAssetHeroCard
{
    [Set, TemplateSymbol(TemplateSymbolType.SkinCard)] public string SkinId { get; set; } = "";

    protected override string Skin => SkinId;
}
