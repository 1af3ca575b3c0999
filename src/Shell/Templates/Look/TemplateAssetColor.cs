using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sets the colour of the first drawable on its object: "#ffc23c", or "#ffc23c80" with half opacity.
/// </summary>
public sealed class TemplateAssetColor : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Color)] public string ColorString { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => StringToColor(view.Value(ColorString));

    public void StringToColor(string text) => SetColor(Util.StringToColor(text));

    public string ColorToString() => Util.ColorToString(GetColor());

    public Color GetColor() => Get<Drawable>()?.Color ?? Color.White;

    public void SetColor(Color color)
    {
        if (Get<Drawable>() is { } drawable) AsyncImage.Recolor(drawable, color);
    }
}
