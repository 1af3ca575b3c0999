using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to a moment on the server's clock, in the label beside it.</summary>
public sealed class CountdownTimerDisplay : Component, IUpdate, IStaticLocalizer
{
    public enum DisplayType
    {
        /// <summary>From the largest non-zero unit down to seconds.</summary>
        Regular,

        /// <summary>At most two units.</summary>
        Short,

        /// <summary>One unit.</summary>
        Least,
    }

    private static readonly LocalizedString COUNTDOWN_TIMER_DAYS_FORMAT = LocalizedString.Create("COUNTDOWN_TIMER_DAYS_FORMAT", "{0:D0}d");
    private static readonly LocalizedString COUNTDOWN_TIMER_HOURS_FORMAT = LocalizedString.Create("COUNTDOWN_TIMER_HOURS_FORMAT", "{1:D2}h");
    private static readonly LocalizedString COUNTDOWN_TIMER_MINUTES_FORMAT = LocalizedString.Create("COUNTDOWN_TIMER_MINUTES_FORMAT", "{2:D2}m");
    private static readonly LocalizedString COUNTDOWN_TIMER_SECONDS_FORMAT = LocalizedString.Create("COUNTDOWN_TIMER_SECONDS_FORMAT", "{3:D2}s");

    private static readonly LocalizedString[] UnitFormats =
        [COUNTDOWN_TIMER_DAYS_FORMAT, COUNTDOWN_TIMER_HOURS_FORMAT, COUNTDOWN_TIMER_MINUTES_FORMAT, COUNTDOWN_TIMER_SECONDS_FORMAT];

    private readonly CountdownTimer _timer = new();
    private Label? _text;
    private long? _lastSeconds;
    private int _lastRev;

    [Set(Name = "displayType")] public DisplayType Type { get; set; }

    /// <summary>The text around the time: "{0} left".</summary>
    [Set]
    public string FormatString
    {
        get;
        set
        {
            field = value;
            _lastSeconds = null;
        }
    } = "{0}";

    /// <summary>Can be set up before its object is complete.</summary>
    private Label Text => _text.Live() ?? (_text = Object.Need<Label>());

    /// <summary>A moment in the past shows zero.</summary>
    public void SetupWithTargetDateTime(DateTime target)
    {
        _timer.SetupWithTargetDateTime(target);
        Update();
    }

    /// <summary>Clears the text until the next target is set.</summary>
    public void Reset()
    {
        _timer.Reset();
        Update();
    }

    public void PauseTimer() => _timer.PauseTimer();
    public void ResumeTimer() => _timer.ResumeTimer();

    public void Update()
    {
        long? seconds = _timer.HasSetup ? Math.Max(0, (long)_timer.GetRemainingTimeSpan().TotalSeconds) : null;
        // A new configuration can change the language.
        if (seconds == _lastSeconds && _lastRev == ConfigManager.Rev) return;
        (_lastSeconds, _lastRev) = (seconds, ConfigManager.Rev);
        Text.Text = seconds is { } left ? FormatTimeSpan(TimeSpan.FromSeconds(left), Type, FormatString) : "";
    }

    /// <summary>If the format is invalid, the time is shown alone.</summary>
    public static string FormatTimeSpan(TimeSpan span, DisplayType displayType, string formatString)
    {
        var most = displayType switch { DisplayType.Short => 2, DisplayType.Least => 1, _ => UnitFormats.Length };
        return WordedText.Fill(formatString, otherwise: "{0}", TimerDisplayUtil.Format(span, UnitFormats, most, separator: " "));
    }

    protected override void OnCreated()
    {
        if (FormatString == "") FormatString = "{0}";
        (Text.Text, _lastSeconds) = ("", null);
        Update();
    }
}
