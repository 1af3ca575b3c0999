namespace Vantorial.Engine;

/// <summary>A routine was started on a component that can't run any, because it is inactive or was destroyed.</summary>
public sealed class InactiveOwnerException(Component owner) : InvalidOperationException(
    $"{owner.GetType().Name} can't start a routine: {(owner.IsAlive() ? $"\"{owner.Object.Path}\" is not active" : "it was destroyed")}")
{
    public Component Owner => owner;
}
