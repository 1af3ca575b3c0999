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

    /// <summary>Delivers a test message if the game has to do that itself. A real service gets it from the server.</summary>
    /// <param name="delay">In seconds.</param>
    public virtual void Deliver(string text, float delay) { }
}
