using System.Text.RegularExpressions;

namespace QV.Tests;

public sealed partial class TutorialTests
{
    [Fact]
    public void All_code_in_the_tutorial_is_code_of_the_repository()
    {
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists($"{root.FullName}/Vantorial.slnx")) root = root.Parent!;
        var tutorial = File.ReadAllText($"{root.FullName}/docs/Tutorial.md");
        var sources = string.Concat(Paths().Matches(tutorial).Select(path => OnOneLine(File.ReadAllText($"{root.FullName}/{path.Value}"))));
        // Dots stand for what is left out.
        var excerpts = Excerpts().Matches(tutorial).SelectMany(static excerpt => excerpt.Groups[1].Value.Split("…")).ToList();
        Assert.NotEmpty(excerpts);
        Assert.All(excerpts, excerpt => Assert.Contains(OnOneLine(excerpt), sources, StringComparison.Ordinal));
    }

    private static string OnOneLine(string text) => Spaces().Replace(text, " ").Trim();

    [GeneratedRegex(@"(?<=`)\w[\w./]*/[\w.]+\.(cs|thrift|xml|json)(?=`)")]
    private static partial Regex Paths();

    [GeneratedRegex(@"^```\w+\n(.*?)^```$", RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex Excerpts();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
