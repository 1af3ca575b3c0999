using Vantorial.Engine;

namespace QV;

/// <summary>The button of an activity on the map. The map sets its action.</summary>
public sealed class ActivityMapTotemButton : DarkenButton
{
    private const float PressedScale = 0.96f;

    /// <summary>Shrinks while it is pressed. The touched area keeps its size.</summary>
    [Set] public LayoutRect? Face { get; init; }

    protected override void OnPointerDown(PointerEvent data)
    {
        base.OnPointerDown(data);
        ShowPressed(true);
    }

    protected override void OnPointerUp(PointerEvent data)
    {
        base.OnPointerUp(data);
        ShowPressed(false);
    }

    protected override void OnClickHint(bool inside)
    {
        base.OnClickHint(inside);
        ShowPressed(inside);
    }

    private void ShowPressed(bool pressed)
    {
        if (Face.IsAlive()) Face.LocalScale = new(pressed && !Disabled ? PressedScale : 1);
    }
}
