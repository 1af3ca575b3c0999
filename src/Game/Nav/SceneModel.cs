using Vantorial.Engine;

namespace QV;

/// <summary>Describes a screen that is shown or waits below others, and keeps what it wants to find again when it is back.</summary>
public class SceneModel
{
    private readonly Dictionary<string, object?> _cookies = [];
    private readonly Dictionary<string, Func<object?>> _current = [];

    public virtual Scene Scene => Scene.Unknown;

    /// <summary>What was kept under that key, or the default.</summary>
    /// <param name="curValue">Asked for the value to keep when the screen is left.</param>
    public T Cookie<T>(T defaultValue, Func<T>? curValue, string key)
    {
        if (curValue is not null)
        {
            if (_current.ContainsKey(key))
                World.Current.Log.Warning($"double-registration for cookie key «{key}» -- only one value will be correctly saved");
            _current[key] = () => curValue();
        }
        return _cookies.TryGetValue(key, out var kept) ? (T)kept! : defaultValue;
    }

    public void SaveCookies()
    {
        foreach (var (key, value) in _current) _cookies[key] = value();
        _current.Clear();
    }
}
