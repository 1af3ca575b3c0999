using Vantorial.Engine;

namespace QV;

/// <summary>Much of what other players do reaches the game only because it asks.</summary>
public sealed class PollingManager : Singleton<PollingManager>, IUpdate
{
    private readonly List<IPollingModule> _modules = [new SocialPoll()];
    private bool _isAuthenticated;

    /// <summary>Features with polls of their own add them.</summary>
    public void Add(IPollingModule module)
    {
        _modules.Add(module);
        if (_isAuthenticated) module.Initialize();
    }

    public T? GetPollingModule<T>() where T : class, IPollingModule => _modules.OfType<T>().FirstOrDefault();

    public void Update()
    {
        if (!ThriftServer.Instance.IsAuthenticated) return;
        var model = SceneManager.Instance.PeekScene()?.Model;
        if (!_isAuthenticated)
        {
            _isAuthenticated = true;
            foreach (var module in _modules) module.Initialize();
        }
        foreach (var module in _modules) module.Update(this, model?.Scene ?? Scene.Unknown, model?.ChromeLayout ?? ChromeLayout.None);
    }

    /// <summary>The modules begin again with the next session.</summary>
    public void HandleAppRestart()
    {
        _isAuthenticated = false;
        foreach (var module in _modules) module.Reset();
    }

    public void ConfigChanged()
    {
        foreach (var module in _modules) module.ConfigChanged();
    }

    public void ForcePollAll()
    {
        foreach (var module in _modules) module.ForcePoll();
    }
}
