using Vantorial.Engine;

namespace QV;

/// <summary>Applies a configured effect to the image beside it.</summary>
public sealed class AsyncImageMaterial : AsyncAssetView<Effect>
{
    private Image _image = null!;
    private Material? _startingMaterial;

    protected override void FindTarget()
    {
        _image = Object.Need<Image>();
        _startingMaterial = _image.Material;
    }

    protected override void Show(Effect? asset) => _image.Material = asset is null ? _startingMaterial : new Material(asset);

    protected override void Clear() => _image.Material = _startingMaterial;
}
