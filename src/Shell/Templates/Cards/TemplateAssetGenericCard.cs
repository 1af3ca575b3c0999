using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the large card of any item that a <see cref="GenericCardId"/> can name.</summary>
public sealed class TemplateAssetGenericCard : TemplateCardElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GenericCard)] public string GenericCardId { get; set; } = "";

    /// <summary>Whether a tap opens the details screen, if the item has one.</summary>
    [Set] public bool Tappable { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        Clear();
        var text = view.Value(GenericCardId);
        if (CardUtil.CardFor(QV.GenericCardId.Parse(text), isLarge: text.StartsWith("hero:large", StringComparison.Ordinal)) is not { } card) return;
        Place(card);
        if (Tappable && CardUtil.DetailsOf(text) is { } details) card.Button.Setup(_ => CardUtil.Open(details));
    }
}
