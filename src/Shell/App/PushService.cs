using Vantorial.Engine;

namespace QV;

/// <summary>Messages from outside while the game is closed. Most machines have no such service; one that does provides its own.</summary>
public class PushService
{
    public virtual bool IsAvailable => false;

    /// <returns>What the server needs to reach this device; empty where there is no way.</returns>
    public virtual Work<string>? RequestToken() => null;
}
