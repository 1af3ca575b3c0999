using SkiaSharp;
using Svg;
using Svg.Model;
using Svg.Model.Services;
using Svg.Skia;

namespace Vantorial.Engine;

/// <summary>Reads SVG documents, which may come from any server. They can embed pictures, but can't load other files or addresses.</summary>
internal static class SvgReader
{
    private static readonly SvgParameters Parameters = new(null, null, null, new() { ExternalResources = SvgExternalResourcePolicy.SameDocumentAndDataOnly });

    /// <summary>The policy of the parameters doesn't include the paths of animations.</summary>
    static SvgReader() => SvgDocument.ResolveExternalElements = ExternalType.None;

    /// <param name="reader">Owns the picture.</param>
    /// <exception cref="FormatException">The text is not an SVG document.</exception>
    public static SKPicture Read(SKSvg reader, string text) =>
        SvgService.FromSvg(text, Parameters) is { } document && reader.FromSvgDocument(document) is { } picture
            ? picture : throw new FormatException("the drawing can't be read");
}
