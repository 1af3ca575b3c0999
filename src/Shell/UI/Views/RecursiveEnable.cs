using Vantorial.Engine;

namespace QV;

/// <summary>Lets animation clips and events activate its object and everything below it.</summary>
public sealed class RecursiveEnable : Component
{
    public void Enable() => Util.ModifyRecursively(Object, static child => child.Active = true);
}
