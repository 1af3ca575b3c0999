using System.Globalization;

namespace Vantorial.Engine;

/// <summary>
/// Tracks which calls machines are holding. Code sends an event with a call id, and continues when no machine holds
/// that id any more.
/// </summary>
public sealed class MachineCalls
{
    private readonly Dictionary<string, int> _holds = [];
    private uint _next = 1;

    public string NewId() => _next++.ToString(CultureInfo.InvariantCulture);

    public bool IsHeld(string id) => _holds.GetValueOrDefault(id) > 0;

    public void Hold(string id) => _holds[id] = _holds.GetValueOrDefault(id) + 1;

    /// <returns>Whether the id was ever held.</returns>
    public bool Release(string id)
    {
        var wasHeld = _holds.TryGetValue(id, out var held);
        _holds[id] = Math.Max(held - 1, 0);
        return wasHeld;
    }
}
