using System.Xml;
using System.Xml.Linq;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>The elements of scene and template files, for checks that need no objects.</summary>
internal static class PageFiles
{
    /// <param name="problems">Collects files that can't be read, and they are left out. Without it, they raise an exception.</param>
    public static IEnumerable<(string File, List<XElement> Elements)> Read(Assets assets, ICollection<FileProblem>? problems)
    {
        var folders = new[] { "scenes", "templates" }.Select(folder => Path.Combine(assets.Folder, folder)).Where(Directory.Exists);
        foreach (var path in folders.SelectMany(static folder =>
            Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal)))
        {
            var file = Path.GetRelativePath(assets.Folder, path).Replace('\\', '/');
            List<XElement> elements;
            try { elements = [.. XDocument.Load(path, LoadOptions.SetLineInfo).Descendants()]; }
            catch (XmlException error)
            {
                var problem = FileProblem.From(file, error);
                if (problems is null) throw new BrokenFileException([problem]);
                problems.Add(problem);
                continue;
            }
            yield return (file, elements);
        }
    }
}
