using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Shows a layer of a stage.</summary>
internal sealed class StageCard : Image
{
    private StageLayer _layer = null!;
    private float _eyeHeight, _parentDepth;

    /// <summary>
    /// Ground layers were drawn as seen from the default position. Project them onto the ground, so that they also look
    /// right from other positions.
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

    /// <summary>The camera flies closely over the ground to the next wave. Sharp bitmaps for these moments would take up to 40 MB.</summary>
    internal override bool StaysCoarse => true;

    /// <param name="parentDepth">The depth of the parent on the stage. It must be 0 for ground layers.</param>
    public void Show(StageLayer layer, StageData stage, float parentDepth)
    {
        (_layer, _eyeHeight, _parentDepth) = (layer, stage.EyeHeight, parentDepth);
        (Picture, Order, Mode) = (layer.Picture, layer.Order, ImageMode.Simple);
        Place();
    }

    public void Move()
    {
        if (_layer.Moves) Place();
    }

    /// <summary>Scale distant layers up, so that they appear in their original size from the default position.</summary>
    private void Place()
    {
        var (place, turn) = _layer.At(Clock.Time);
        var eye = new Vector2(0, _eyeHeight);
        var (depth, scale) = _layer.IsFlat ? (0, 1) : (_layer.Depth, (StageData.EyeDistance + _layer.Depth) / StageData.EyeDistance);
        Transform.LocalPosition = new(eye + (place - eye) * scale, depth - _parentDepth);
        Transform.LocalScale = new(scale, scale, 1);
        Transform.Turn = turn;
    }
}
