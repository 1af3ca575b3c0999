using SDL;
using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Desktop.Tests;

/// <summary>Tests the window on a virtual display without a graphics processor.</summary>
[Collection("Console")]
public sealed class WindowTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void The_window_renders_the_same_picture_without_a_graphics_processor()
    {
        var rehearsed = TakeScreenshot("Pictures");
        var shown = TakeScreenshot("Pictures", "--window");
        Assert.True(rehearsed.Distinct().Count() > 100);
        // The two kinds of surface may round differently along the seams of tiled pictures.
        Assert.InRange(CountDifferences(rehearsed, shown), 0, rehearsed.Length / 200);
    }

    [Fact]
    public void A_click_in_a_list_counts_although_the_mouse_slips()
    {
        var menu = TakeScreenshot("Gallery", "--window");
        var opened = TakeScreenshot("Gallery", "--window", "--drag", "160,244-160,248@3+2", "--frames", "10");
        Assert.InRange(CountDifferences(menu, opened), menu.Length / 4, menu.Length);
    }

    [Theory]
    [InlineData(SDL_Keymod.SDL_KMOD_LCTRL, true)]
    [InlineData(SDL_Keymod.SDL_KMOD_LGUI, true)]
    [InlineData(SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT, false)]
    public void AltGr_types_letters_and_presses_no_shortcuts(SDL_Keymod held, bool isShortcut) =>
        Assert.Equal(isShortcut, SystemInput.PressOf(new() { key = SDL_Keycode.SDLK_A, mod = held }).Control);

    [Theory]
    [InlineData(SDL_Keycode.SDLK_LEFT, Key.Home, false)]
    [InlineData(SDL_Keycode.SDLK_DOWN, Key.End, true)]
    public void Cmd_and_an_arrow_move_to_the_ends_of_the_line_and_the_text(SDL_Keycode arrow, Key expected, bool isWholeText) =>
        Assert.Equal(new(expected, Shift: true, isWholeText),
            SystemInput.PressOf(new() { key = arrow, mod = SDL_Keymod.SDL_KMOD_LGUI | SDL_Keymod.SDL_KMOD_LSHIFT }));

    /// <summary>A trackpad sends points, a wheel odd fractions of a notch, or whole notches if its acceleration is off.</summary>
    [Fact]
    public void Lists_follow_the_fingers_on_a_Mac()
    {
        var isTrackpad = false;
        foreach (var (sent, expected) in new[] { (1, 1), (0.1f, 0.025f), (3.7f, 0.925f), (2, 0.5f), (0.1000061f, 0.1000061f), (1.4559f, 1.4559f), (1, 1) })
            Assert.Equal(new(0, expected), SystemInput.NotchesOnMac(new(0, sent), ref isTrackpad));
    }

    [Fact]
    public unsafe void The_game_goes_on_while_the_player_drags_the_window()
    {
        Assert.True(SDL3.SDL_Init(SDL_InitFlags.SDL_INIT_EVENTS));
        var frames = 0;
        using (new WindowDrag(() => frames++))
        {
            // What Windows and macOS report during a drag, and at any other time.
            foreach (var isDragged in new[] { 1, 0 })
            {
                var request = new SDL_Event { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, data1 = isDragged } };
                Assert.True(SDL3.SDL_PushEvent(&request));
            }
        }
        SDL3.SDL_Quit();
        Assert.Equal(1, frames);
    }

    [Fact]
    public void The_sound_begins_when_there_is_a_device()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "none"u8);
        using var world = new World(new SystemTime());
        using var entered = world.Enter();
        var mixer = world.Service<Mixer>();
        using (var sound = new SoundDevice(mixer))
        {
            sound.Update();
            Assert.False(mixer.IsHeard);
            SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
            Assert.True(SDL3.SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO));
            sound.Update();
            Assert.True(mixer.IsHeard);
        }
        SDL3.SDL_Quit();
    }

    private static int CountDifferences(SKColor[] picture, SKColor[] other)
    {
        Assert.Equal(picture.Length, other.Length);
        return picture.Zip(other).Count(static pixel => Difference(pixel.First, pixel.Second) > 10);
    }

    private static int Difference(SKColor one, SKColor other) =>
        Math.Max(Math.Abs(one.Red - other.Red), Math.Max(Math.Abs(one.Green - other.Green), Math.Abs(one.Blue - other.Blue)));

    private SKColor[] TakeScreenshot(string scene, params string[] how)
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        var file = Path.Combine(_folder, "picture.png");
        string[] arguments = ["--scene", scene, "--size", "320x692", "--frames", "3", "--picture", file, .. how];
        Assert.Equal(0, (int)typeof(Options).Assembly.EntryPoint!.Invoke(null, [arguments])!);
        using var picture = SKBitmap.Decode(file);
        return picture.Pixels;
    }
}
