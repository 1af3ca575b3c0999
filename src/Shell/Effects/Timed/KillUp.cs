using Vantorial.Engine;

namespace QV;

/// <summary>Where one part of an effect ends, the whole ends: passes "Kill" on to the object above.</summary>
public sealed class KillUp : Component
{
    public void Kill() => Object.Parent?.Send("Kill", required: true);
}
