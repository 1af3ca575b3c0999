using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CurrencyCardFrame : CurrencyCardElement
{
    private Color _baseColor;

    public override void Setup(Currency? currency, Component source, double amount, Color scrimColor) =>
        DarkenButton.Recolor(Object.Need<Image>(), _baseColor * scrimColor);

    protected override void OnCreated() => _baseColor = Object.Need<Image>().Color;
}
