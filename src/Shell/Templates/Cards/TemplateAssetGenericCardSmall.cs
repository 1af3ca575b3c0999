using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the small card of any item that a <see cref="GenericCardId"/> can name.</summary>
public sealed class TemplateAssetGenericCardSmall : TemplateCardElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GenericCard)] public string GenericCardId { get; set; } = "";
    [Set] public bool Tappable { get; set; }

    /// <summary>Whether the frame clips the portrait.</summary>
    [Set] public bool ClipHero { get; set; } = true;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        Clear();
        if (view.Value(GenericCardId) is { Length: > 0 } id) Place<GenericCardSmall>().Setup(id, Tappable, ClipHero);
    }
}
