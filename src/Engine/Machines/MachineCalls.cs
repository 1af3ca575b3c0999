using System.Globalization;

namespace Vantorial.Engine;

/// <summary>
/// Who waits for whom. Code sends an event under a call id and goes on when no machine holds that id any more. Counts
/// never fall below zero.
/// </summary>
public sealed class MachineCalls
{
    private readonly Dictionary<string, int> _holds = [];
    private uint _next = 1;

    public string NewId() => _next++.ToString(CultureInfo.InvariantCulture);

    public bool IsHeld(string id) => _holds.GetValueOrDefault(id) > 0;

    public void Hold(string id) => _holds[id] = _holds.GetValueOrDefault(id) + 1;

    /// <returns>Whether anybody ever held it.</returns>
    public bool Release(string id)
    {
        var known = _holds.TryGetValue(id, out var held);
        _holds[id] = Math.Max(held - 1, 0);
        return known;
    }
}
