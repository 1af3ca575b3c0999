using Vantorial.Engine;

namespace QV;

/// <summary>
/// Receives push notifications while the game is closed. Does nothing by default; platforms with such a service
/// provide a subclass.
/// </summary>
public class PushService
{
    public virtual bool IsAvailable => false;

    /// <returns>The token with which the server can reach this device, or null if push is not supported.</returns>
    public virtual Work<string>? RequestToken() => null;
}
