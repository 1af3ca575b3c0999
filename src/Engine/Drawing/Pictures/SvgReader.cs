using System.Xml;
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

    /// <summary>The limit for nested elements, together with those that they use. Deeper ones could exceed the stack.</summary>
    private const int MostLevels = 100;

    /// <summary>The policy of the parameters doesn't include the paths of animations.</summary>
    static SvgReader() => SvgDocument.ResolveExternalElements = ExternalType.None;

    /// <param name="reader">Owns the picture.</param>
    /// <exception cref="FormatException">The text is not an SVG document.</exception>
    public static SKPicture Read(SKSvg reader, string text)
    {
        CheckLevels(text);
        if (SvgService.FromSvg(text, Parameters) is not { } document) throw new FormatException("the drawing can't be read");
        CheckLevels(document, 1);
        return reader.FromSvgDocument(document) ?? throw new FormatException("the drawing can't be read");
    }

    /// <summary>To be called before a document is read recursively.</summary>
    /// <exception cref="FormatException">There are too many nested elements.</exception>
    public static void CheckLevels(string text)
    {
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        while (reader.Read()) CheckLevel(reader.Depth);
    }

    private static void CheckLevels(SvgElement element, int level)
    {
        CheckLevel(level);
        foreach (var child in element.Children) CheckLevels(child, level + 1);
        if (element is not SvgUse { ReferencedElement: { } address }) return;
        if (element.OwnerDocument.GetElementById($"{address}") is { } used) CheckLevels(used, level + 1);
    }

    private static void CheckLevel(int level)
    {
        if (level > MostLevels) throw new FormatException($"the drawing has more than {MostLevels} nested elements");
    }
}
