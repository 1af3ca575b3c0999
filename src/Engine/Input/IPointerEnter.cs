namespace Vantorial.Engine;

// A press sends enter, down, up, click, exit. Down, up and click go to the nearest object at or above the hit one that
// has a handler for them; enter and exit tell every object from the hit one upwards. All running components of the
// object that gets an event hear it.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent pointer);
}
