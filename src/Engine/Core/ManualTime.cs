namespace Vantorial.Engine;

public sealed class ManualTime : TimeSource
{
    private readonly DateTime _start;
    private double _seconds;

    /// <param name="start">The device's date at the start. Fixed by default, so that tests are repeatable.</param>
    public ManualTime(DateTime? start = null) => _start = start ?? new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    public override double Seconds => _seconds;
    public override DateTime UtcNow => _start.AddSeconds(_seconds);

    public void Advance(double seconds) => _seconds += seconds;
}
