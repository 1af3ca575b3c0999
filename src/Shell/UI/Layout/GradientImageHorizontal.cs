using Vantorial.Engine;

namespace QV;

/// <summary>Gives the image beside it a horizontal gradient.</summary>
public sealed class GradientImageHorizontal : Component
{
    [Set] public Color LeftColor { get; set; }
    [Set] public Color RightColor { get; set; }

    protected override void OnCreated() => Object.Need<Image>().Picture = GradientImage.Paint(LeftColor, RightColor, "x2='1' y2='0'");
}
