using Vantorial.Engine;

namespace QV;

/// <summary>
/// Caches a value that depends on the profile and the time, so that it can be read every frame. It is computed again when
/// the profile changes, and once a second.
/// </summary>
public sealed class ProfileValue<T>(Func<T> compute)
{
    private const double MaxAge = 1;

    private double _nextUpdate;
    private long? _revision;
    private T _value = default!;

    public T Get()
    {
        var now = World.Current.Clock.RealTime;
        if (now < _nextUpdate && _revision == ProfileManager.PlayerRevision) return _value;
        (_nextUpdate, _revision) = (now + MaxAge, ProfileManager.PlayerRevision);
        return _value = compute();
    }
}
