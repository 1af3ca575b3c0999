namespace Vantorial.Engine;

/// <summary>Whoever got the press gets this too, wherever the finger is by then.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}
