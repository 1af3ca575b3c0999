using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>What the transport reports. The analytics front puts its own in place with <c>World.Provide</c>.</summary>
public class TransportAnalytics
{
    public static TransportAnalytics Current => World.Current.Service<TransportAnalytics>();

    public virtual void AppLaunchAuthSetup() { }
    public virtual void AppLaunchAuthRequest() { }
    public virtual void AppLaunchAuthSuccess() { }
    public virtual void SetGamerId(string gamerId) { }
    public virtual void PlayerState(Player player) { }
    public virtual void LogLaunchId() { }
    public virtual void DisableThirdParties() { }
    public virtual void NetworkError(string url, string reason, string details) { }
}
