namespace Vantorial.Engine;

public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}
