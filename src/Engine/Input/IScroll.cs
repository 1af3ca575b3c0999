namespace Vantorial.Engine;

/// <summary>The wheel turned above this object or one below it.</summary>
public interface IScroll
{
    /// <summary>Off: only if nobody above it wants to.</summary>
    bool TakesScroll(PointerEvent pointer) => true;

    void OnScroll(PointerEvent pointer);
}
