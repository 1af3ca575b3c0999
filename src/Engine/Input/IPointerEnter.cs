namespace Vantorial.Engine;

// The order of events is enter, down, up, click, exit. Down, up and click go to the nearest object with a handler, from
// the hit object upwards; enter and exit go to the hit object and all its ancestors. All running components of an
// object receive its events.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent pointer);
}
