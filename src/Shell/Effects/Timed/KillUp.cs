using Vantorial.Engine;

namespace QV;

/// <summary>Passes "Kill" on to the parent, so that the end of one part ends the whole effect.</summary>
public sealed class KillUp : Component
{
    public void Kill() => Object.Parent?.Send("Kill", required: true);
}
