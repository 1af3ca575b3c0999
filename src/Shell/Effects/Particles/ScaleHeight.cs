using Vantorial.Engine;

namespace QV;

/// <summary>Makes what lies in its rectangle as many times larger as the rectangle is high.</summary>
public sealed class ScaleHeight : Component, IUpdate
{
    private float _height;

    [Set] public float Z { get; set; }

    public void Update()
    {
        var height = Rect.Height;
        if (height == _height) return;
        _height = height;
        Transform.LocalScale = new(height, height, Z);
    }
}
