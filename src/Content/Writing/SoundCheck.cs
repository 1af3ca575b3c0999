using System.Xml;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds sound sources in scenes and templates. They ignore the player's settings, so only the gallery has some.</summary>
public static class SoundCheck
{
    public static IEnumerable<FileProblem> Run(Assets assets) =>
        from page in PageFiles.Read(assets, problems: [])
        where !page.File.StartsWith("templates/gallery/", StringComparison.Ordinal)
        from element in page.Elements
        where element.Name.LocalName is nameof(SoundSource) or $"and.{nameof(SoundSource)}"
        select new FileProblem(page.File, ((IXmlLineInfo)element).LineNumber,
            $"a {nameof(SoundSource)} ignores the player's settings; use {nameof(QKAssetSoundEffect)}");
}
