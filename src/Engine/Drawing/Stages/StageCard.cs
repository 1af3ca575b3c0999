using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A layer of a stage as an object of the world.</summary>
internal sealed class StageCard : Image
{
    private StageLayer _layer = null!;
    private float _eyeHeight;

    /// <summary>
    /// What lies on the ground was drawn as a camera at rest sees it. It is laid down along the view of that camera,
    /// so that it is right for one that has moved as well.
    /// </summary>
    internal override Matrix4x4 Matrix
    {
        get
        {
            if (!_layer.IsFlat) return Transform.Matrix;
            var down = new Matrix4x4(
                1, 0, 0, 0,
                0, 0, StageData.EyeDistance / _eyeHeight, -1 / _eyeHeight,
                0, 0, 1, 0,
                0, 0, 0, 1);
            return Transform.LocalMatrix * down * Object.Parent!.Transform.Matrix;
        }
    }

    public void Show(StageLayer layer, StageData stage)
    {
        (_layer, _eyeHeight) = (layer, stage.EyeHeight);
        (Picture, Order, Mode) = (layer.Picture, layer.Order, ImageMode.Simple);
        Place();
    }

    public void Move()
    {
        if (_layer.Moves) Place();
    }

    /// <summary>Farther layers are larger, so that a camera at rest sees them in the size in which they were drawn.</summary>
    private void Place()
    {
        var (place, turn) = _layer.At(Clock.Time);
        var eye = new Vector2(0, _eyeHeight);
        var (depth, scale) = _layer.IsFlat ? (0, 1) : (_layer.Depth, (StageData.EyeDistance + _layer.Depth) / StageData.EyeDistance);
        Transform.LocalPosition = new(eye + (place - eye) * scale, depth);
        Transform.LocalScale = new(scale, scale, 1);
        Transform.Turn = turn;
    }
}
