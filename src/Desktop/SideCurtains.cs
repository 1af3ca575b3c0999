using SkiaSharp;
using Vantorial.Engine;

namespace Vantorial.Desktop;

/// <summary>Draws the dimmed folds of a curtain on both sides of the page, if the window is wider.</summary>
internal sealed class SideCurtains(World world) : IDisposable
{
    /// <summary>The curtain is dark and soft, so it looks the same in all sizes of the window.</summary>
    private const float PixelsPerUnit = 2;

    /// <summary>The width of the shadow that the page casts, in units, and the darkness at both ends of the curtain.</summary>
    private const float Shadow = 46;
    private const byte Near = 200, Middle = 60, Far = 150;

    private static readonly SKSamplingOptions Sampling = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKPaint _shade = new();
    private Picture? _folds;
    private Task? _preparation;
    private float _shadeWidth, _shadeScale;

    /// <param name="page">The place of the page, in pixels.</param>
    public void Draw(SKCanvas canvas, SKRect page)
    {
        if (page.Left < 1) return;
        _folds ??= world.Service<Assets>().Get<Picture>("pictures/backgrounds/wings");
        _preparation ??= _folds.Prepare(PixelsPerUnit);
        if (!_preparation.IsCompletedSuccessfully) return;
        var (scale, image) = (page.Height / _folds.Size.Y, _folds.At(PixelsPerUnit).Image);
        PrepareShade(page.Left, scale);
        DrawSide(page.Right, 1);
        DrawSide(page.Left, -1);

        // Drawn from the page outwards, so that both sides are mirrored.
        void DrawSide(float edge, float direction)
        {
            canvas.Save();
            canvas.Translate(edge, page.Top);
            canvas.Scale(direction, 1);
            var width = _folds.Size.X * scale;
            for (var x = 0f; x < page.Left + 1; x += width) canvas.DrawImage(image, SKRect.Create(x, 0, width, page.Height), Sampling);
            canvas.DrawRect(0, 0, page.Left + 1, page.Height, _shade);
            canvas.Restore();
        }
    }

    public void Dispose()
    {
        _shade.Shader?.Dispose();
        _shade.Dispose();
    }

    private void PrepareShade(float width, float scale)
    {
        if ((_shadeWidth, _shadeScale) == (width, scale)) return;
        (_shadeWidth, _shadeScale) = (width, scale);
        _shade.Shader?.Dispose();
        _shade.Shader = SKShader.CreateLinearGradient(new(0, 0), new(width, 0),
            [SKColors.Black.WithAlpha(Near), SKColors.Black.WithAlpha(Middle), SKColors.Black.WithAlpha(Far)],
            [0, Math.Min(0.5f, Shadow * scale / width), 1], SKShaderTileMode.Clamp);
    }
}
