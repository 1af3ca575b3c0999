using Vantorial.Engine;

namespace QV;

/// <summary>
/// Overlaps the children of its group by the width of another rectangle, which can change for some frames.
/// </summary>
public sealed class LayoutGroupSpacer : Component, IUpdate
{
    private LineGroup? _layoutGroup;
    private int _ticks;
    private int _maxTicks = 5;

    [Set] public LayoutRect? Spacer { get; set; }

    /// <summary>Follows the spacer for the given number of frames.</summary>
    public void Setup(int ticks)
    {
        (_ticks, _maxTicks) = (0, ticks);
        _layoutGroup = Get<LineGroup>();
        Enabled = true;
    }

    protected override void OnFirstFrame() => Setup(_maxTicks);

    public void Update()
    {
        if (!Spacer.IsAlive() || !_layoutGroup.IsAlive()) return;
        _layoutGroup.Spacing = MathF.Floor(-Spacer.Width);
        if (++_ticks >= _maxTicks) Enabled = false;
    }
}
