using SkiaSharp;

namespace Vantorial.Desktop;

/// <summary>What the window's picture is painted on.</summary>
internal interface IPainterTarget : IDisposable
{
    /// <summary>Who paints, in its own words.</summary>
    string Graphics { get; }

    /// <summary>The graphics processor that paints, if one does.</summary>
    GRContext? Gpu { get; }

    /// <summary>The canvas for the next picture, as large as the window is by now.</summary>
    /// <param name="sharpness">Less than 1 for a smaller canvas, which is stretched over the window.</param>
    SKCanvas Begin(float sharpness);

    /// <summary>Shows the picture.</summary>
    void End();

    void Save(string file);
}
