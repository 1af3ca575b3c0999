namespace Vantorial.Engine;

public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}
