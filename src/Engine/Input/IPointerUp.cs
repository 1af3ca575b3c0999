namespace Vantorial.Engine;

/// <summary>Goes to the object that received the press, wherever the finger is now.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}
