using System.Numerics;

namespace Vantorial.Engine;

/// <summary>What is painted of the window, in pixels. The host sets it; a canvas scales itself by its width.</summary>
public sealed class Screen
{
    /// <summary>The canvas is this wide, whatever the window is.</summary>
    public const float CanvasWidth = 320;

    public const float CanvasHeight = 692;

    public int Width { get; set; } = 640;
    public int Height { get; set; } = 1384;
    public float Dpi { get; set; } = 96;

    /// <summary>How finely the window is painted: at 0.5 half as wide and half as high, and then stretched. It spares slow machines.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>Whether the player is looking at the game, not at another program.</summary>
    public bool HasFocus { get; private set; } = true;

    /// <summary>The window came to the front, or another program did.</summary>
    public event Action<bool>? FocusChanged;

    /// <summary>Pixels for one canvas unit.</summary>
    public float Scale => Width / CanvasWidth;

    /// <summary>What a page measures, in canvas units: the width is fixed, the height follows the window's shape.</summary>
    public Vector2 CanvasSize => new(CanvasWidth, Height / Scale);

    internal void SetFocus(bool has)
    {
        if (has == HasFocus) return;
        HasFocus = has;
        FocusChanged?.Invoke(has);
    }
}
