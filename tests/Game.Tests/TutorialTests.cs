using System.Reflection;
using System.Text.RegularExpressions;
using QV.Content;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed partial class TutorialTests
{
    [Fact]
    public void All_code_in_the_tutorial_is_code_of_the_repository()
    {
        var tutorial = File.ReadAllText($"{Root}/docs/Tutorial.md");
        var sources = string.Concat(Paths().Matches(tutorial).Select(path => OnOneLine(File.ReadAllText($"{Root}/{path.Value}"))));
        // Dots stand for what is left out.
        var excerpts = Excerpts().Matches(tutorial).SelectMany(static excerpt => excerpt.Groups[1].Value.Split("…")).ToList();
        Assert.NotEmpty(excerpts);
        Assert.All(excerpts, excerpt => Assert.Contains(OnOneLine(excerpt), sources, StringComparison.Ordinal));
    }

    /// <summary>A name that begins with a small letter, such as "card.Mark", stands for an object whose type has the word in its name.</summary>
    [Fact]
    public void All_members_that_the_documents_name_exist()
    {
        Assembly[] assemblies =
        [
            typeof(SceneObject).Assembly, typeof(Config.Hero).Assembly, typeof(ShellParts).Assembly, typeof(GameParts).Assembly, typeof(GalleryParts).Assembly,
            typeof(Book).Assembly, typeof(Rules).Assembly, typeof(ServerOptions).Assembly, typeof(Quorvik.Ostrim.OstrimSDK).Assembly, typeof(TestGame).Assembly,
        ];
        var types = assemblies.Distinct().SelectMany(static assembly => assembly.GetTypes()).ToList();
        // Extensions belong to types of any name.
        var extensions = types.Where(static type => type is { IsAbstract: true, IsSealed: true })
            .SelectMany(static type => type.GetMethods(All)).Select(static method => method.Name).ToHashSet();
        var documents = Directory.EnumerateFiles($"{Root}/docs", "*.md").Append($"{Root}/ARCHITECTURE.md").Append($"{Root}/README.md");
        var unknown = from document in documents
                      from code in Code().Matches(File.ReadAllText(document))
                      from name in MemberNames().Matches(code.Value)
                      let owners = TypesOf(name.Groups[1].Value)
                      where owners.Count > 0 && !owners.Exists(type => Has(type, name.Groups[2].Value)) && !extensions.Contains(name.Groups[2].Value)
                      select $"{Path.GetFileName(document)}: {name.Value}";
        Assert.Empty(unknown.Distinct());

        List<Type> TypesOf(string name)
        {
            var word = $"{char.ToUpperInvariant(name[0])}{name[1..]}";
            var exact = types.FindAll(type => type.Name.Split('`')[0] == word);
            return exact.Count == 0 || word == name ? exact : types.FindAll(type => type.Name.Contains(word, StringComparison.Ordinal));
        }

        static bool Has(Type type, string member) => type.GetMember(member, All).Length > 0
            || type.GetInterfaces().Any(other => other.GetMember(member, All).Length > 0) || (type.BaseType is { } above && Has(above, member));
    }

    private const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static string Root
    {
        get
        {
            var root = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists($"{root.FullName}/Vantorial.slnx")) root = root.Parent!;
            return root.FullName;
        }
    }

    private static string OnOneLine(string text) => Spaces().Replace(text, " ").Trim();

    [GeneratedRegex(@"(?<=`)\w[\w./]*/[\w.]+\.(cs|thrift|xml|json)(?=`)")]
    private static partial Regex Paths();

    [GeneratedRegex(@"^```\w+\n(.*?)^```$", RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex Excerpts();

    /// <summary>Code within a line.</summary>
    [GeneratedRegex(@"(?<!`)`[^`\n]+`(?!`)")]
    private static partial Regex Code();

    /// <summary>Not file names, such as "Shops.Money.cs".</summary>
    [GeneratedRegex(@"(?<![\w./""-])([A-Za-z]\w*)\.([A-Z]\w*)(?![\w]*\.(cs|props|xml|json|targets)\b)")]
    private static partial Regex MemberNames();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();
}
