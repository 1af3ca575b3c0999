using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the frame for the skin's grade in the image beside it. The first picture is for grade 1.</summary>
public sealed class SkinCardFrame : SkinCardElement
{
    private Picture? _default;

    [Set] public required List<Picture> Frames { get; init; }

    public override void Setup(Skin? skin, Component source, Color scrimColor) =>
        ShowPicture(skin is null ? _default : CardRarityFrame.Of(Frames, skin.GradeId), scrimColor);

    protected override void OnCreated() => _default = Object.Need<Image>().Picture;
}
