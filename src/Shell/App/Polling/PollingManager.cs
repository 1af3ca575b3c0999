using Vantorial.Engine;

namespace QV;

/// <summary>Runs the polling modules, which fetch what other players changed.</summary>
public sealed class PollingManager : Singleton<PollingManager>, IUpdate
{
    private readonly List<IPollingModule> _modules = [new SocialPoll()];
    private bool _isAuthenticated;

    /// <summary>Adds a feature's own polling module.</summary>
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

    /// <summary>Resets the modules. They are initialised again with the next session.</summary>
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
