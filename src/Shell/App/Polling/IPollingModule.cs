using Vantorial.Engine;

namespace QV;

/// <summary>Asks the server now and then what others have done. Each module chooses its time by the screen on show.</summary>
public interface IPollingModule
{
    bool IsPolling { get; }

    /// <summary>A session has begun.</summary>
    void Initialize();

    /// <summary>Every frame of a session.</summary>
    /// <param name="source">Runs the module's routines.</param>
    void Update(Component source, Scene scene, ChromeLayout chromeLayout);

    /// <summary>The game begins anew.</summary>
    void Reset();

    /// <summary>At the next chance.</summary>
    void ForcePoll();

    void ConfigChanged() { }
}
