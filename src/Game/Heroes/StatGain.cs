using Vantorial.Engine;

namespace QV;

/// <summary>One number of a hero before and after, and what it gains.</summary>
public sealed class StatGain : Component
{
    private const float CountSeconds = 0.2f;

    private float _shown;

    [Set] public required Label Before { get; init; }
    [Set] public required Label After { get; init; }
    [Set] public required Label Gain { get; init; }

    public void Show(long before, long after)
    {
        Before.Text = Util.Format("{0:N0}", before);
        this.CancelTweens();
        this.Count(_shown == 0 ? after : _shown, after, CountSeconds, value =>
        {
            _shown = value;
            After.Text = Util.Format("{0:N0}", (long)value);
            Gain.Text = (long)value > before ? Util.Format("+{0:N0}", (long)value - before) : "";
        });
    }
}
