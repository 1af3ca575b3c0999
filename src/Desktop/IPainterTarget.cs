using SkiaSharp;

namespace Vantorial.Desktop;

/// <summary>Renders the content of the window.</summary>
internal interface IPainterTarget : IDisposable
{
    /// <summary>The name of the graphics processor, or "software".</summary>
    string Graphics { get; }

    /// <summary>The context of the graphics processor, or null for software rendering.</summary>
    GRContext? Gpu { get; }

    /// <summary>Returns the canvas for the next frame, in the current size of the window.</summary>
    /// <param name="sharpness">The render scale. Below 1, the canvas is smaller and then enlarged to the window.</param>
    SKCanvas Begin(float sharpness);

    /// <summary>Shows the frame.</summary>
    void End();

    void Save(string file);
}
