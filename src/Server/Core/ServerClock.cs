namespace QV.Server;

/// <summary>The time that all players share. Developers may shift it, and travel in it alone.</summary>
public sealed class ServerClock
{
    private readonly AsyncLocal<TimeSpan?> _journey = new();

    public TimeSpan Shift { get; set; }

    public DateTime Now => DateTime.UtcNow + (_journey.Value ?? Shift);

    /// <summary>Until the request that is being served has its answer, it is that time for it, and for nobody else.</summary>
    internal void Travel(DateTimeOffset time) => _journey.Value = time - DateTimeOffset.UtcNow;
}
