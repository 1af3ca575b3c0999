using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Counts down on the label beside it. It pulses in each of the last seconds; while the clock is paused, the label is
/// grey. The text in the scene is the format: {d} days, {h} hours, {m} minutes, {s} seconds, {ts} all seconds,
/// {c} hundredths and {f} thousandths, each with an optional number format after a colon.
/// </summary>
public sealed class ClockTimerText : Component, IUpdate, IStaticLocalizer
{
    private static readonly LocalizedString CLOCK_TIMER_TIME_UP = LocalizedString.Create("CLOCK_TIMER_TIME_UP", "TIME UP");
    private static readonly LocalizedString CLOCK_TIMER_DEFEAT = LocalizedString.Create("CLOCK_TIMER_DEFEAT", "DEFEAT");
    private static readonly LocalizedString OUT_OF_TURNS_DEFEAT = LocalizedString.Create("OUT_OF_TURNS_DEFEAT", "OUT OF\nTURNS");

    /// <summary>The placeholders with the index of their argument. Longer names come first.</summary>
    private static readonly (string Name, string Argument)[] Placeholders =
        [("{d", "{0"), ("{h", "{1"), ("{m", "{2"), ("{ts", "{3"), ("{s", "{4"), ("{c", "{5"), ("{f", "{6")];

    /// <summary>The elapsed time in seconds after a clock was set to another time. It is enough to start a pulse.</summary>
    private const float LeastStep = 0.01f;

    private Label _label = null!;
    private Color _defaultColor;
    private string _format = "";
    private bool _showsFractions;
    private float _time, _pulse;
    private int _lastSeconds = -1;
    private long _shownSecond = -1;

    public delegate float GetTime();

    [Set] public Color DisabledColor { get; set; } = new(0.5f, 0.5f, 0.5f);
    [Set] public Color WarningColor { get; set; } = new(1, 0, 0);

    /// <summary>Whether the first change after a pause counts as a new second.</summary>
    [Set] public bool PulseOnUnlock { get; set; } = true;

    /// <summary>The remaining seconds from which each second makes the label pulse.</summary>
    [Set] public int PulseBelowSeconds { get; set; } = 10;

    /// <summary>The remaining seconds from which the warning colour is used.</summary>
    [Set] public int WarnBelowSeconds { get; set; } = 3;

    [Set] public float PulseSize { get; set; } = 1.4f;

    /// <summary>The duration of a pulse in seconds of the clock.</summary>
    [Set] public float PulseLength { get; set; } = 0.75f;

    [Set] public PennerEasingFunctionType PulseCurve { get; set; } = PennerEasingFunctionType.BounceEaseOut;

    /// <summary>Removed from the start of the text, repeatedly.</summary>
    [Set] public string TrimStr { get; set; } = "";

    /// <summary>The background of the time, which is hidden together with it.</summary>
    [Set] public Drawable? DropShadowImage { get; set; }

    /// <summary>Returns the remaining seconds. If null, the label is empty.</summary>
    public GetTime? TimerSource { get; set; }

    public bool Defeat { get; set; }
    public bool OutOfTurns { get; set; }

    /// <summary>Whether to hide the time, and show only its end.</summary>
    public bool DisableTime { get; set; }

    public void SetupFormat(string text)
    {
        foreach (var (name, argument) in Placeholders) text = text.Replace(name, argument, StringComparison.Ordinal);
        _format = text;
        _showsFractions = text.Contains("{5", StringComparison.Ordinal) || text.Contains("{6", StringComparison.Ordinal);
        _shownSecond = -1;
    }

    /// <summary>Updates the label, even if the clock is paused.</summary>
    public void ForceUpdate()
    {
        (_time, _lastSeconds, _shownSecond) = (-1, -1, -1);
        Update();
    }

    public void Update()
    {
        if (TimerSource is null) _label.Text = "";
        else if (TimerSource() is var time && time == _time) ShowPaused();
        else ShowRunning(time);
        if (OutOfTurns) _label.Text = $"{OUT_OF_TURNS_DEFEAT}";
    }

    protected override void OnCreated()
    {
        _label = Object.Need<Label>();
        SetupFormat(_label.SceneText);
        _defaultColor = _label.Color;
    }

    protected override void OnEnabled() => ShowBackground(true);

    protected override void OnDisabled() => ShowBackground(false);

    private void ShowBackground(bool isShown)
    {
        if (DropShadowImage.Live() is { } background) background.Object.Active = isShown;
    }

    private void ShowPaused()
    {
        if (_pulse == 0) return;
        _pulse = 0;
        Transform.LocalScale = new(1);
        _label.Color = DisabledColor;
        if (PulseOnUnlock) _lastSeconds = -1;
    }

    private void ShowRunning(float time)
    {
        // Larger differences mean that the clock was set, not that time has passed.
        var elapsed = _time - time is >= 0 and < 1 and var passed ? passed : LeastStep;
        _time = time;
        if (_pulse == 0) _label.Color = _defaultColor;
        ShowTime(time);
        Pulse(time, elapsed);
    }

    private void ShowTime(float time)
    {
        ShowBackground(time <= 0 || !DisableTime);
        if (time <= 0) _label.Text = Defeat ? $"{CLOCK_TIMER_DEFEAT}" : $"{CLOCK_TIMER_TIME_UP}";
        else if (DisableTime) _label.Text = "";
        else if (_showsFractions || (long)time != _shownSecond) _label.Text = Write(TimeSpan.FromSeconds(time));
        _shownSecond = time <= 0 || DisableTime ? -1 : (long)time;
    }

    private string Write(TimeSpan left)
    {
        var text = Util.Format(_format, left.Days, left.Hours, left.Minutes, (long)left.TotalSeconds, left.Seconds, left.Milliseconds / 10, left.Milliseconds);
        while (TrimStr != "" && text.StartsWith(TrimStr, StringComparison.Ordinal)) text = text[TrimStr.Length..];
        return text;
    }

    private void Pulse(float time, float elapsed)
    {
        var second = TimeSpan.FromSeconds(time).Seconds;
        if (second != _lastSeconds)
        {
            _lastSeconds = second;
            if (second <= PulseBelowSeconds || second <= WarnBelowSeconds) _pulse += elapsed / PulseLength;
        }
        else if (_pulse != 0 && (_pulse += elapsed / PulseLength) >= 1) _pulse = 0;
        else if (_pulse == 0) return;

        var part = _pulse == 0 ? 1 : PennerEasingFunctions.GetFunction(PulseCurve)(_pulse, 0, 1, 1);
        if (time <= PulseBelowSeconds) Transform.LocalScale = new(float.Lerp(PulseSize, 1, Math.Clamp(part, 0, 2)));
        _label.Color = time <= WarnBelowSeconds ? Util.Lerp(WarningColor, _defaultColor, part) : _defaultColor;
    }
}
