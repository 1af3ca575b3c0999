using Vantorial.Engine;

namespace QV;

/// <summary>Requests a picture in the gallery, as a screen would.</summary>
public sealed class PictureRequest : Component
{
    [Set] public required string Path { get; set; }

    protected override void OnFirstFrame() => Object.Need<AsyncImage>().Setup(null, Path);
}
