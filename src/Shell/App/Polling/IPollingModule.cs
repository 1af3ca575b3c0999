using Vantorial.Engine;

namespace QV;

/// <summary>
/// Polls the server for changes made by other players. Each module chooses its interval by the current screen.
/// </summary>
public interface IPollingModule
{
    bool IsPolling { get; }

    /// <summary>Called when a session starts.</summary>
    void Initialize();

    /// <summary>Called every frame during a session.</summary>
    /// <param name="source">Runs the module's routines.</param>
    void Update(Component source, Scene scene, ChromeLayout chromeLayout);

    /// <summary>Called when the game restarts.</summary>
    void Reset();

    /// <summary>Polls as soon as possible.</summary>
    void ForcePoll();

    void ConfigChanged() { }
}
