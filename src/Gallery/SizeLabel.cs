using Vantorial.Engine;

namespace QV;

/// <summary>Shows the current size of an object.</summary>
public sealed class SizeLabel : Component, ILateUpdate
{
    private (float Width, float Height) _read;

    [Set] public required LayoutFittingGuide Guide { get; set; }
    [Set] public required Label Label { get; set; }

    public void LateUpdate()
    {
        var now = (Guide.FittedWidth, Guide.FittedHeight);
        if (now == _read) return;
        _read = now;
        Label.Text = Util.Format("{0:N0} × {1:N0}", now.FittedWidth, now.FittedHeight);
    }
}
