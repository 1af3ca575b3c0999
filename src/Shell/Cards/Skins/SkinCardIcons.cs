using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The icons in the corners of the frame.</summary>
public sealed class SkinCardIcons : SkinCardElement
{
    [Set] public required AsyncImage LeftIcon { get; init; }
    [Set] public required AsyncImage RightIcon { get; init; }

    public override void Setup(Skin? skin, Component source, Color scrimColor) => CardUtil.ShowCorners(skin?.FrameTypeId, LeftIcon, RightIcon, scrimColor);
}
