using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg;
using Svg.Model;
using Svg.Model.Services;
using Svg.Skia;

namespace Vantorial.Engine;

/// <summary>Reads SVG documents, which may come from any server. They can embed pictures, but can't load other files or addresses.</summary>
internal static partial class SvgReader
{
    private static readonly SvgParameters Parameters = new(null, null, null, new() { ExternalResources = SvgExternalResourcePolicy.SameDocumentAndDataOnly });

    /// <summary>The limit for nested elements, together with those that they refer to. Deeper ones could exceed the stack.</summary>
    private const int MostLevels = 100;

    /// <summary>The limit for all elements, counted each time that they are drawn. More would take several seconds.</summary>
    private const long MostDrawn = 100_000;

    /// <summary>The limit for the elements times the rules of the style sheets, which are all compared. More would take several seconds.</summary>
    private const long MostCompared = 5_000_000;

    /// <summary>The policy of the parameters doesn't include the paths of animations.</summary>
    static SvgReader() => SvgDocument.ResolveExternalElements = ExternalType.None;

    /// <param name="reader">Owns the picture.</param>
    /// <exception cref="XmlException">The text is no drawing, or has too many nested elements.</exception>
    public static SKPicture Read(SKSvg reader, string text)
    {
        var elements = Parse(text).DescendantsAndSelf().ToList();
        var rules = elements.Sum(static element => element.Name.LocalName == "style" ? element.Value.Count(static letter => letter is '{' or ',') : 0L);
        if (elements.Count * rules > MostCompared)
            throw new XmlException($"the drawing has {rules} rules in its style sheet, and more than {MostCompared / rules} elements");
        var document = SvgService.FromSvg(text, Parameters);
        // Rules can let elements refer to others. The document's own text has the resulting style of each element.
        if (rules > 0 && document is not null) Parse(document.GetXML());
        return document is not null && reader.FromSvgDocument(document) is { } picture ? picture : throw new XmlException("the drawing can't be read");
    }

    /// <summary>Returns the elements of a drawing, which can be read recursively.</summary>
    /// <exception cref="XmlException">The text is no XML, or has too many nested elements.</exception>
    public static XElement Parse(string text)
    {
        // Style sheets are nested by brackets.
        var brackets = 0;
        foreach (var letter in text)
            if ((brackets += letter is '(' or '{' ? 1 : letter is ')' or '}' ? -1 : 0) > MostLevels) throw TooDeep();
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore, IgnoreWhitespace = true });
        var root = XElement.Load(reader);
        var named = root.DescendantsAndSelf().Attributes().Where(static attribute => attribute.Name.LocalName == "id" && IsRead(attribute))
            .ToLookup(static id => Reference().Match($"#{Uri.UnescapeDataString(id.Value)}").Groups[1].Value, static id => id.Parent!);
        var measured = new Dictionary<XElement, (int Levels, long Drawn)>();
        if (root.DescendantsAndSelf().Any(static element => element.Name.LocalName == "style" ? IdOrLink().IsMatch(element.Value)
            : element.Attributes().Any(static attribute => attribute.Name.LocalName == "style" && IdOrLink().IsMatch(attribute.Value))))
            throw new XmlException("the drawing has a style that sets an id or a link");
        Measure(root, around: 0);
        return root;

        (int Levels, long Drawn) Measure(XElement element, int around)
        {
            if (around + measured.GetValueOrDefault(element, (1, 1)).Levels > MostLevels) throw TooDeep();
            if (measured.TryGetValue(element, out var size)) return size;
            var inside = element.Elements().Concat(element.Attributes().Where(IsRead).SelectMany(FindUsed)).Select(next => Measure(next, around + 1)).ToList();
            var (levels, drawn) = (inside.Select(static part => part.Levels), 1 + inside.Sum(static part => part.Drawn));
            if (drawn > MostDrawn) throw new XmlException($"the drawing has more than {MostDrawn} elements, counted each time that they are drawn");
            // Each effect of a filter uses the one before.
            return measured[element] = (1 + (element.Name.LocalName == "filter" ? levels.Sum() : levels.DefaultIfEmpty().Max()), drawn);
        }

        IEnumerable<XElement> FindUsed(XAttribute attribute) => attribute.Value.StartsWith("data:image/svg", StringComparison.OrdinalIgnoreCase)
            ? throw new XmlException("the drawing embeds another drawing")
            : FindReferences(attribute.Value).SelectMany(id => named[id]).Where(other => CanUse(attribute, other));

        // Links are only for readers. Some drawings name a shape like its gradient.
        static bool CanUse(XAttribute attribute, XElement other) => attribute.Name.LocalName == "href" ? attribute.Parent!.Name.LocalName != "a"
            : other.Name.LocalName is "mask" or "clipPath" or "pattern" or "marker" or "filter" or "linearGradient" or "radialGradient";

        static XmlException TooDeep() => new($"the drawing has more than {MostLevels} nested elements");
    }

    /// <summary>The SVG library ignores what drawing programs add in their own namespaces, such as the names of layers, but reads any style.</summary>
    private static bool IsRead(XAttribute attribute) =>
        attribute.Name.LocalName == "style" || attribute.Name.NamespaceName is ""
        || attribute.Name.NamespaceName.StartsWith("http://www.w3.org/", StringComparison.Ordinal);

    /// <summary>
    /// Returns the ids from "#id" and "url(#id)" in any notation, and also colours. Ids are cut at the first character that could end a
    /// reference.
    /// </summary>
    public static IEnumerable<string> FindReferences(string text) => text.Contains('#')
        ? Reference().Matches(Uri.UnescapeDataString(text)).Select(static match => match.Groups[1].Value) : [];

    [GeneratedRegex("""#([^#"'();\s]*)""")]
    private static partial Regex Reference();

    /// <summary>The SVG library lets styles set any attribute.</summary>
    [GeneratedRegex(@"(?<![\w-])(id|href)\s*:")]
    private static partial Regex IdOrLink();
}
