using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>
/// Lets the game go on while the player moves or resizes the window. Windows and macOS keep the main loop until the mouse button is released, and only ask for
/// new pictures meanwhile.
/// </summary>
internal sealed unsafe class WindowDrag : IDisposable
{
    /// <summary>Marks the requests for a new picture that come from a drag.</summary>
    private const int Dragged = 1;

    private static readonly delegate* unmanaged[Cdecl]<nint, SDL_Event*, SDLBool> Watcher = &Watch;

    private readonly Action _frame;
    private readonly GCHandle _self;

    /// <param name="frame">Runs a frame of the game.</param>
    public WindowDrag(Action frame)
    {
        _frame = frame;
        _self = GCHandle.Alloc(this);
        SDL_AddEventWatch(Watcher, GCHandle.ToIntPtr(_self));
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(Watcher, GCHandle.ToIntPtr(_self));
        _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint self, SDL_Event* sdlEvent)
    {
        if (sdlEvent->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && sdlEvent->window.data1 == Dragged)
            ((WindowDrag)GCHandle.FromIntPtr(self).Target!)._frame();
        return true;
    }
}
