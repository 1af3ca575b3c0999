using SDL;
using Vantorial.Engine;
using static SDL.SDL3;

namespace Vantorial.Desktop.Tests;

/// <summary>Tests on a virtual display of 1024 x 768 points.</summary>
[Collection("Console")]
public sealed unsafe class WindowPlaceTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-").FullName;
    private readonly StoredSettings _settings;
    private SDL_Window* _window;

    public WindowPlaceTests()
    {
        _settings = new(Path.Combine(_folder, "settings.json"));
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy"u8);
        Assert.True(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
    }

    public void Dispose()
    {
        SDL_Quit();
        _settings.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("100 50 300 600", "100 50 300 600", "where it was")]
    [InlineData("900 -100 200 600", "824 0 200 600", "moved fully onto the display")]
    [InlineData("1023 50 1 600", null, "too narrow to be seen")]
    [InlineData("2000 50 300 600", null, "on a display that is gone")]
    [InlineData("0 -300 900 1900", null, "larger than the display")]
    [InlineData("what 1 2", null, "damaged")]
    public void The_window_opens_where_it_was_if_it_can_be_seen_there(string stored, string? place, string why)
    {
        _settings.Set("WINDOW_PLACE", stored);
        Open().Restore();
        Assert.True((place ?? "10 20 320 640") == Place(), why);
    }

    [Fact]
    public void A_window_closed_in_full_screen_opens_in_it_again_and_keeps_its_former_size()
    {
        var place = Open();
        place.Restore();
        SDL_SetWindowSize(_window, 200, 400);
        place.Update(0);
        place.Update(1);
        SDL_SetWindowFullscreen(_window, true);
        place.Update(2);
        place.Store();

        Open().Restore();
        Assert.NotEqual(0u, (ulong)(SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        SDL_SetWindowFullscreen(_window, false);
        Assert.Equal("10 20 200 400", Place());
    }

    [Fact]
    public void The_window_opens_as_it_was_although_the_system_has_ended_the_game()
    {
        var place = Open();
        place.Restore();
        SDL_SetWindowPosition(_window, 30, 60);
        place.Update(0);
        place.Update(1);
        SDL_SetWindowFullscreen(_window, true);
        place.Update(2);
        place.Update(3);

        Open().Restore();
        Assert.NotEqual(0u, (ulong)(SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        SDL_SetWindowFullscreen(_window, false);
        Assert.Equal("30 60 320 640", Place());
    }

    private WindowPlace Open()
    {
        if (_window is not null) SDL_DestroyWindow(_window);
        _window = SDL_CreateWindow("", 320, 640, SDL_WindowFlags.SDL_WINDOW_RESIZABLE);
        SDL_SetWindowPosition(_window, 10, 20);
        return new(_window, _settings);
    }

    private string Place()
    {
        int x, y, width, height;
        SDL_GetWindowPosition(_window, &x, &y);
        SDL_GetWindowSize(_window, &width, &height);
        return $"{x} {y} {width} {height}";
    }
}
