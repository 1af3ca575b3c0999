using System.Numerics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using SDL;
using SkiaSharp;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop;

/// <summary>The native window. Shows the world and sends it the player's input.</summary>
internal sealed unsafe class GameWindow(Options options)
{
    private const float AspectRatio = Screen.CanvasWidth / Screen.CanvasHeight;

    /// <summary>
    /// The size of a page as on phones, for which it is made. With a monitor's own resolution, a list would take over a click if the mouse slips by 4
    /// pixels.
    /// </summary>
    private const float UnitsPerInch = 160;

    /// <summary>The maximum height of a new window, relative to the display and including the frame.</summary>
    private const float MaxDisplayPart = 0.9f;

    /// <summary>In nanoseconds, while the game starts. Leaves the processor to the threads that the start waits for.</summary>
    private const ulong PauseBetweenSteps = 500_000;

    /// <summary>The maximum time in milliseconds that the first frame waits for the sign-in to be sent.</summary>
    private const int SignInWait = 200;

    /// <summary>The name of the graphics processor, as soon as the window is open. The sign-in contains it.</summary>
    private readonly TaskCompletionSource<string> _graphics = new();

    private SDL_Window* _window;
    private IPainterTarget _target = null!;
    private SideCurtains _curtains = null!;
    private GameHost _host = null!;
    private InputMethod _inputMethod = null!;
    private SKRectI _view;

    /// <summary>The render scale of the current frame. The game may change it for the next one.</summary>
    private float _sharpness = 1;

    private volatile bool _isOpen = true;
    private bool _hasFailed, _isTrackpad;

    private World World => _host.World;

    private bool IsMinimized => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    private bool RemembersPlace => options.IsGame && options.Size is null;

    public int Run()
    {
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, HandleSignal);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, HandleSignal);
        // macOS runs the game in a terminal, whose window may be closed first.
        using var abandoned = PosixSignalRegistration.Create(PosixSignal.SIGHUP, HandleSignal);
        var libraries = Task.Run(LoadLibraries);
        SoftwareRendering.Configure();
        if (options.IsGame) StartMemory.Reserve();
        // Opening the window takes long, and only the main thread can do it. The world is created on a thread of its own meanwhile, whose
        // current one it is.
        var creation = Task.Factory.StartNew(CreateHost, TaskCreationOptions.LongRunning);
        try
        {
            try { Open(libraries); }
            catch
            {
                _graphics.TrySetResult("");
                creation.GetAwaiter().GetResult().Dispose();
                throw;
            }
            _graphics.SetResult(_target.Graphics);
            using var host = _host = creation.GetAwaiter().GetResult();
            using var entered = World.Enter();
            using var links = options.IsGame ? new InstanceChannel(DesktopDevice.Folder) : null;
            var place = RemembersPlace ? new WindowPlace(_window, World.Service<StoredSettings>()) : null;
            place?.Restore();
            World.Renderer.Gpu = _target.Gpu;
            Fit(World);
            if (options.IsGame) FirstAssets.Load(World);
            if (options.Scene is not null) host.LoadFirstScene();
            using var curtains = _curtains = new SideCurtains(World);
            using var sound = new SoundDevice(World.Service<Mixer>());
            var gestures = new Gestures(World, options.Gestures);
            var limiter = new FrameLimiter(_window);
            _inputMethod = new(_window, World);
            var compaction = new IdleCompaction(World, sound);
            var begin = Environment.TickCount64;
            var isReady = false;
            var frame = 0;
            using var drag = new WindowDrag(RunFrame);
            while (_isOpen && !(frame >= options.Frames) && !(host.HasFailed && options.Frames is not null))
            {
                // First, since the events change the size of the window.
                for (SDL_Event sdlEvent; SDL_PollEvent(&sdlEvent);) Handle(sdlEvent);
                RunFrame();
            }
            if (options.Picture is { } file) _target.Save(file);
            host.Close();
            place?.Store();
            if (host.InaccessibleFile is { } reason) throw reason;
            return host.HasFailed || _hasFailed ? 1 : 0;

            void RunFrame()
            {
                frame++;
                World.Screen.IsMinimized = IsMinimized;
                // Some systems give minimized windows no size.
                if (!IsMinimized) Fit(World);
                gestures.Play(frame);
                while (links?.TryTake(out var link) == true) OpenLink(link);
                World.Step();
                place?.Update(World.Clock.RealTime);
                _inputMethod.Follow(_view);
                // Many steps of the start take a frame each. They don't wait until it is displayed. The first frame waits for the sign-in to be
                // sent: the server responds while the driver compiles its programs.
                var isShown = !(options.IsGame && host.IsStarting) || limiter.IsDue && !(host.IsSending && Environment.TickCount64 < begin + SignInWait);
                if (isShown && !IsMinimized) Draw();
                World.EndFrame();
                // Windows takes the icons of the program, one for each size. It would shrink a single one without smoothing it.
                if (frame == 1 && !OperatingSystem.IsWindows()) SetIcon();
                if (!isReady && host.IsReady)
                {
                    // Earlier, these would compete with the start for the processor.
                    isReady = World.Renderer.WarmsUp = true;
                    if (options.IsGame)
                    {
                        StartMemory.Release();
                        FirstAssets.Remember(World);
                    }
                    World.Service<Workers>().Run(Precompiler.Run);
                }
                if (isReady && options.IsGame) compaction.Update();
                sound.Update();
                if (isShown) limiter.Keep();
                else SDL_DelayNS(PauseBetweenSteps);
            }
        }
        finally
        {
            _target?.Dispose();
            if (_window is not null) SDL_DestroyWindow(_window);
            SDL_Quit();
        }
    }

    private GameHost CreateHost()
    {
        var host = new GameHost(new SystemTime(), options, AddServices);
        // Other scenes may need the graphics processor when they are created.
        if (options.Scene is null) host.LoadFirstScene();
        return host;
    }

    /// <summary>
    /// Loads what other threads need while the window opens. The system loads one library at a time, and graphics drivers take 0.1 s.
    /// </summary>
    private static void LoadLibraries()
    {
        SKGraphics.Init();
        SQLitePCL.Batteries_V2.Init();
        RandomNumberGenerator.Fill(stackalloc byte[1]);
        // The functions of loaded libraries are looked up at their first call, which waits for the driver too.
        lock (new Lock()) { }
    }

    private void Open(Task libraries)
    {
        // A click into a window in the background also presses what is there, as in other programs. On macOS, it only activates the window.
        if (!OperatingSystem.IsMacOS()) SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // On macOS, lists go on gliding when the fingers leave the trackpad, as in other programs.
        SDL_SetHint(SDL_HINT_MAC_SCROLL_MOMENTUM, "1"u8);
        // Otherwise the screen stays on from the start, even if the window opens behind that of another program.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new PlatformException($"no window can be opened here: {SDL_GetError()}");
        libraries.Wait();
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var (width, height) = options.Size ?? FitToDisplay(Options.DefaultSize);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        _window = SDL_CreateWindow("Vantorial", width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        if (_window is not null && GlTarget.TryCreate(_window, out var target)) _target = target;
        else
        {
            if (_window is not null) SDL_DestroyWindow(_window);
            // Otherwise, SDL looks for a driver again when it first draws, and replaces the window each time, which moves it up by its title bar.
            if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
            _window = SDL_CreateWindow("Vantorial", width, height, flags);
            if (_window is null) throw new PlatformException($"no window can be opened here: {SDL_GetError()}");
            _target = new CpuTarget(_window);
        }
    }

    /// <summary>Handles termination signals like closing the window, so that nothing is lost.</summary>
    private void HandleSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        _isOpen = false;
    }

    private void AddServices(World world)
    {
        world.Provide<Device>(new DesktopDevice(() => _graphics.Task.Result));
        world.Provide<Clipboard>(new SystemClipboard());
        world.Provide<QV.Quitting>(new Closing(this));
        (world.Renderer.NeverWaits, world.Renderer.WarmsUp) = (true, !options.IsGame);
    }

    private sealed class Closing(GameWindow window) : QV.Quitting
    {
        public override void Quit(bool failed) => (window._isOpen, window._hasFailed) = (false, window._hasFailed || failed);
    }

    /// <summary>Enlarges the window on displays that enlarge everything, as long as there is room.</summary>
    private static (int, int) FitToDisplay((int Width, int Height) size)
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(display, &room)) return size;
        var height = (int)Math.Min(size.Height * MathF.Max(SDL_GetDisplayContentScale(display), 1), room.h * MaxDisplayPart);
        return (size.Width * height / size.Height, height);
    }

    /// <summary>Set after the first frame, so that it doesn't delay the start.</summary>
    private void SetIcon()
    {
        const float size = 128;
        var icon = World.Service<Assets>().Get<Picture>("pictures/app_icon");
        using var pixels = icon.At(size / icon.Size.X).Image.PeekPixels();
        var surface = SDL_CreateSurfaceFrom(pixels.Width, pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>Keeps the aspect ratio of the page.</summary>
    private void Fit(World world)
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        var (w, h) = width > height * AspectRatio ? ((int)(height * AspectRatio), height) : (width, (int)(width / AspectRatio));
        _view = SKRectI.Create((width - w) / 2, (height - h) / 2, Math.Max(w, 1), Math.Max(h, 1));
        var screen = world.Screen;
        _sharpness = screen.Sharpness;
        (screen.Width, screen.Height) = (Math.Max(1, (int)(_view.Width * _sharpness)), Math.Max(1, (int)(_view.Height * _sharpness)));
        screen.Dpi = UnitsPerInch * screen.Scale;
    }

    /// <summary>Handles a second start of the program: brings the window to the front and opens the link.</summary>
    private void OpenLink(string link)
    {
        // Restoring would also shrink a maximised window.
        if (IsMinimized) SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
        if (link != InstanceChannel.Scheme) _host.Follow(link);
    }

    private void Draw()
    {
        var canvas = _target.Begin(_sharpness);
        canvas.Clear(SKColors.Black);
        _curtains.Draw(canvas, SKRect.Create(_view.Left * _sharpness, _view.Top * _sharpness, World.Screen.Width, World.Screen.Height));
        canvas.Save();
        canvas.Translate((int)(_view.Left * _sharpness), (int)(_view.Top * _sharpness));
        canvas.ClipRect(new SKRect(0, 0, World.Screen.Width, World.Screen.Height));
        World.Renderer.Draw(canvas);
        canvas.Restore();
        _target.End();
    }

    private void Handle(in SDL_Event sdlEvent)
    {
        switch (sdlEvent.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: _isOpen = false; break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when sdlEvent.button.Button == SDLButton.SDL_BUTTON_LEFT:
                var isFinger = sdlEvent.button.which is SDL_TOUCH_MOUSEID or SDL_PEN_MOUSEID;
                World.Pointer.Push(new InputEvent.PointerDown(Place(sdlEvent.button.x, sdlEvent.button.y), isFinger));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when sdlEvent.button.Button == SDLButton.SDL_BUTTON_LEFT:
                World.Pointer.Push(new InputEvent.PointerUp(Place(sdlEvent.button.x, sdlEvent.button.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                World.Pointer.Push(new InputEvent.PointerMoved(Place(sdlEvent.motion.x, sdlEvent.motion.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                var notches = new Vector2(sdlEvent.wheel.x, sdlEvent.wheel.y);
                if (OperatingSystem.IsMacOS()) notches = SystemInput.NotchesOnMac(notches, ref _isTrackpad);
                World.Pointer.Push(new InputEvent.Wheel(Place(sdlEvent.wheel.mouse_x, sdlEvent.wheel.mouse_y), notches));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when SystemInput.IsFullscreenKey(sdlEvent.key):
                if (!sdlEvent.key.repeat) SDL_SetWindowFullscreen(_window, (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN: World.Pointer.Push(SystemInput.PressOf(sdlEvent.key)); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: World.Pointer.Push(new InputEvent.KeyReleased(SystemInput.KeyOf(sdlEvent.key.key))); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: World.Pointer.Push(new InputEvent.TextEntered(sdlEvent.text.GetText() ?? "")); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                World.Pointer.Push(new InputEvent.TextComposed(sdlEvent.edit.GetText() ?? "", sdlEvent.edit.start));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
            // A minimised window may keep the focus. Then nothing else tells that the player is back.
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED when (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0:
                SDL_DisableScreenSaver();
                World.Pointer.Push(new InputEvent.WindowFocus(true));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST or SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                // The screen only stays on for players who look at the game.
                SDL_EnableScreenSaver();
                World.Pointer.Push(new InputEvent.WindowFocus(false));
                break;
        }
    }

    /// <summary>Converts window coordinates (points, from the upper left) to page coordinates (pixels, from the lower left).</summary>
    private Vector2 Place(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        return new Vector2(x * density - _view.Left, _view.Bottom - y * density) * _sharpness;
    }
}
