using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A knob on a horizontal track. Touching the track moves the knob there. The knob always stays within the rectangle,
/// so that it can be grabbed.
/// </summary>
public sealed class Slider : Component, IPointerDown, IPointerUp, IDrag, IDragChooser, IRectChanged
{
    private const float HeldSize = 1.1f;

    private float _value = 1;

    [Set] public required LayoutRect Knob { get; set; }
    [Set] public LayoutRect? Track { get; set; }
    [Set] public EventList<float> OnChanged { get; set; } = new();

    /// <summary>From 0 to 1.</summary>
    [Set]
    public float Value
    {
        get => _value;
        set
        {
            _value = Math.Clamp(value, 0, 1);
            if (Knob.IsAlive()) Show();
        }
    }

    /// <summary>Vertical drags are left to the surrounding list.</summary>
    public bool TakesDrag(PointerEvent pointer) => MathF.Abs(pointer.Delta.X) >= MathF.Abs(pointer.Delta.Y);

    public void OnPointerDown(PointerEvent pointer)
    {
        Knob.LocalScale = new(HeldSize, HeldSize, 1);
        Follow(pointer);
    }

    public void OnPointerUp(PointerEvent pointer) => Knob.LocalScale = Vector3.One;

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    void IRectChanged.RectChanged() => Show();

    protected override void OnCreated() => Show();

    private void Follow(PointerEvent pointer)
    {
        if (World.Pointer.ToLocal(Rect, pointer.Position) is not { } at) return;
        var previous = _value;
        Value = (at.X - Rect.Box.Left - Knob.Width / 2) / Math.Max(1, Rect.Width - Knob.Width);
        if (_value != previous) OnChanged.Invoke(_value);
    }

    private void Show()
    {
        var left = (Rect.Width - Knob.Width) * _value;
        Knob.SetInset(Edge.Left, left, Knob.Width);
        if (Track.IsAlive()) Track.SetInset(Edge.Left, 0, left + Knob.Width / 2);
    }
}
