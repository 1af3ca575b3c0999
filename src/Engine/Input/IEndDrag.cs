namespace Vantorial.Engine;

public interface IEndDrag
{
    void OnEndDrag(PointerEvent pointer);
}
