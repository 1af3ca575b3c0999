using System.Text.Json;
using QV.Server;

namespace Vantorial.Desktop.Tests;

public sealed class LicenceTests
{
    [Fact]
    public void The_page_of_licences_names_all_libraries()
    {
        using var page = new StreamReader(typeof(GameServer).Assembly.GetManifestResourceStream("licences.html")!);
        var named = page.ReadToEnd().Split("<li>").Skip(1).SelectMany(static line => line.Split(": ©")[0].Split(", ")).ToHashSet();
        using var built = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Vantorial.deps.json")));
        var packages = built.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(static library => library.Value.GetProperty("type").ValueEquals("package")).Select(static library => library.Name.Split('/')[0]).ToList();
        Assert.Contains("SkiaSharp", packages);
        Assert.DoesNotContain(packages, package => !named.Any(name => package == name || package.StartsWith(name + ".", StringComparison.Ordinal)));
    }
}
