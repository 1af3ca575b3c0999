using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows notifications of the desktop. They come from the game itself, so they only arrive while it runs.</summary>
public sealed class LocalPushService : PushService
{
    public override bool IsAvailable => DebugOptions.ShowDebugOptions;

    public override Work<string>? RequestToken() => IsAvailable ? World.Current.Service<Workers>().Run(static () => $"{Guid.NewGuid():N}") : null;

    public override void Deliver(string text, float delay) => SceneManager.Instance.StartRoutine(DeliverLater(text, delay));

    private static IEnumerator DeliverLater(string text, float delay)
    {
        yield return Wait.Real(delay);
        VntPlugins.SendLocalNotification(text);
    }
}
