namespace Vantorial.Engine;

/// <summary>Called when the mouse wheel turns above this object or a descendant.</summary>
public interface IScroll
{
    /// <summary>False to pass the event to an ancestor, if there is one that takes it.</summary>
    bool TakesScroll(PointerEvent pointer) => true;

    void OnScroll(PointerEvent pointer);
}
