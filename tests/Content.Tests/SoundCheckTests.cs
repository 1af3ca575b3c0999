using QV.Content;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class SoundCheckTests
{
    [Fact]
    public void Sound_sources_outside_of_the_gallery_are_reported()
    {
        using var shipped = new Assets();
        Assert.Empty(SoundCheck.Run(shipped));

        var folder = Directory.CreateTempSubdirectory();
        try
        {
            foreach (var file in new[] { "scenes/Home.xml", "templates/gallery/note.xml", "templates/battle/heal.xml" })
            {
                Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder.FullName, file))!);
                File.WriteAllText(Path.Combine(folder.FullName, file), "<Template>\n  <Object><and.SoundSource/></Object>\n  <SoundSource/>\n</Template>");
            }
            using var broken = new Assets(folder.FullName, shipped);
            Assert.Equal([("scenes/Home.xml", 2), ("scenes/Home.xml", 3), ("templates/battle/heal.xml", 2), ("templates/battle/heal.xml", 3)],
                SoundCheck.Run(broken).Select(static problem => (problem.File, problem.Line)));
        }
        finally { folder.Delete(recursive: true); }
    }
}
