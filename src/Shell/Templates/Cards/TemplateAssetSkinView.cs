/*
 * Passes one skin to the card elements below this object, inactive ones too. An empty id keeps the
 * skin of the previous Setup; before any id has been given, the elements receive null.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a skin with card elements that are part of the template.</summary>
public sealed class TemplateAssetSkinView : TemplateAssetElement
{
    private Skin? _skin;

    [Set, TemplateSymbol(TemplateSymbolType.SkinCard)] public string SkinId { get; set; } = "";
    [Set] public Color ScrimColor { get; set; } = Color.White;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(SkinId) is { Length: > 0 } id) _skin = Data.Skins.Need(id);
        foreach (var element in Object.GetAllBelow<SkinCardElement>(inactiveToo: true)) element.Setup(_skin, this, ScrimColor);
    }
}
