using System.Numerics;

namespace Vantorial.Engine;

/// <summary>The size of the window's drawing surface, in pixels. The host sets it; canvases scale to its width.</summary>
public sealed class Screen
{
    /// <summary>The width of a canvas in its own units, whatever the size of the window.</summary>
    public const float CanvasWidth = 320;

    public const float CanvasHeight = 692;

    public int Width { get; set; } = 640;
    public int Height { get; set; } = 1384;
    public float Dpi { get; set; } = 96;

    /// <summary>The render scale. At 0.5 the game is drawn at half the width and height and then enlarged, which helps slow machines.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>Whether the window has the focus.</summary>
    public bool HasFocus { get; private set; } = true;

    /// <summary>Raised when the window gains or loses the focus.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>Whether the window is minimized. The host sets it.</summary>
    public bool IsMinimized
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            MinimizedChanged?.Invoke(value);
        }
    }

    /// <summary>Raised when the window is minimized or restored.</summary>
    public event Action<bool>? MinimizedChanged;

    /// <summary>Pixels per canvas unit.</summary>
    public float Scale => Width / CanvasWidth;

    /// <summary>The size of a page in canvas units. The width is fixed; the height depends on the window's aspect ratio.</summary>
    public Vector2 CanvasSize => new(CanvasWidth, Height / Scale);

    internal void SetFocus(bool focused)
    {
        if (focused == HasFocus) return;
        HasFocus = focused;
        FocusChanged?.Invoke(focused);
    }
}
