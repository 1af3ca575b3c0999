using Vantorial.Engine;

namespace QV;

/// <summary>Scales its content by the height of its rectangle.</summary>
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
