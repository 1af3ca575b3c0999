using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives the image beside it the frame of the skin's grade, the first one that of grade 1.</summary>
public sealed class SkinCardFrame : SkinCardElement
{
    private Picture? _default;

    [Set] public required List<Picture> Frames { get; init; }

    public override void Setup(Skin? skin, Component source, Color scrimColor) => ShowPicture(skin is null ? _default : CardRarityFrame.Of(Frames, skin.GradeId), scrimColor);

    protected override void OnCreated() => _default = Object.Need<Image>().Picture;
}
