namespace QV.Server;

/// <summary>The time that all players share. Developers may shift it.</summary>
public sealed class ServerClock
{
    public TimeSpan Shift { get; set; }

    public DateTime Now => DateTime.UtcNow + Shift;
}
