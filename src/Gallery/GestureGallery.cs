using Vantorial.Engine;

namespace QV;

/// <summary>Shows the gestures that its button has received, and counts them on the badge.</summary>
public sealed class GestureGallery : Component
{
    private int _taps;

    [Set] public required Label Label { get; set; }
    [Set] public OrdinalText? Combo { get; set; }

    protected override void OnFirstFrame()
    {
        var button = Object.Need<BadgedDarkenButton>();
        button.LongPressEnabled = true;
        button.Setup(_ => Tap(button));
        button.SetupLongClick(_ => Label.Text = "held");
    }

    private void Tap(BadgedDarkenButton button)
    {
        button.BadgeWithCount(++_taps);
        Label.Text = "tapped";
        if (Combo.IsAlive()) Combo.SetOrdinal(1 + _taps * 0.5f);
    }
}
