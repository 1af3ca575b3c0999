using System.Xml;
using System.Xml.Linq;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds sound sources in scenes and templates. They ignore the player's settings, so only the gallery has some.</summary>
public static class SoundCheck
{
    public static IEnumerable<FileProblem> Run(Assets assets) =>
        from folder in new[] { "scenes", "templates" }
        let path = Path.Combine(assets.Folder, folder)
        where Directory.Exists(path)
        from file in Directory.EnumerateFiles(path, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        let name = Path.GetRelativePath(assets.Folder, file).Replace('\\', '/')
        where !name.StartsWith("templates/gallery/", StringComparison.Ordinal)
        from element in XDocument.Load(file, LoadOptions.SetLineInfo).Descendants()
        where element.Name.LocalName is nameof(SoundSource) or $"and.{nameof(SoundSource)}"
        select new FileProblem(name, ((IXmlLineInfo)element).LineNumber,
            $"a {nameof(SoundSource)} ignores the player's settings; use {nameof(QKAssetSoundEffect)}");
}
