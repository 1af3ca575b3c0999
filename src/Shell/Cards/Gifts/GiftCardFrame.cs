using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class GiftCardFrame : GiftCardElement
{
    private Color _baseColor;

    public override void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor) =>
        DarkenButton.Recolor(Object.Need<Image>(), _baseColor * scrimColor);

    protected override void OnCreated() => _baseColor = Object.Need<Image>().Color;
}
