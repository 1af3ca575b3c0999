using QV.Config;
using QV.Tests.UI;
using Vantorial.Engine;
using Vantorial.Tests;

namespace QV.Tests.Templates;

/// <summary>A view on a page, with a configuration for its symbols.</summary>
public abstract class TemplateTest : PageTest
{
    private readonly SmallGame _game = new();
    private readonly AssetLoader _loader = new();

    protected TemplateAssetView View { get; }
    protected Data Data => _game.Data;
    protected AssetLoader Loader => _loader;

    protected TemplateTest()
    {
        foreach (var name in new[] { "parcel", "parcels", "poster" }) Asset(name, $"templates/samples/{name}");
        foreach (var name in new[] { "gem", "gold", "ticket" }) Asset($"icons/{name}", $"pictures/icons/{name}");
        ConfigManager.Instance.Use(Data);
        ProfileManager.Instance.ApplyUpdate(new()
        {
            BasicInfo = new("me", "Juniper", DateTimeUTC.Epoc, 1, 1, "", "", false),
            Stats = new(level: 3, 0, 0, 0, 0, 0, 0, vipLevel: 1),
            Currencies = new() { ["xp"] = new("xp", 0, 0, 0) },
        });
        View = Place("offer", 0, 0, 300, 200).Add<TemplateAssetView>();
    }

    protected void Asset(string id, string path) => Data.Assets[id] = new() { AssetId = id, AssetPath = path };

    /// <summary>Defines a template's symbols, in the form "price=30; name=Gems".</summary>
    protected void Words(string template, string words) =>
        Data.Templates[template] = [.. words.Split("; ").Select(word => word.Split('=', 2)).Select(word => new TemplateReplacement(word[0], word[1]))];

    protected void Prefab(string id, string asset, params List<string> templates) => Data.TemplatePrefabs[id] = new(asset, templates) { TemplatePrefabId = id };

    /// <summary>Adds an object with the component to the view.</summary>
    protected T Part<T>(T part, string name = "part") where T : Component => Place(name, 0, 0, 100, 20, View.Object).Add(part);

    protected void Setup(params string[] templates) => View.Setup(_loader, templates);

    /// <summary>Preloads assets, as a screen does before it sets up a view.</summary>
    protected void Load(params (TemplateSymbolType Type, string Id)[] needs)
    {
        _loader.ReleaseAll();
        TemplateUtilities.PrefetchAssets(_loader, needs.Select(need => new TemplatePrefetch(need.Type, need.Id)));
        Page.Add<Loading>().StartRoutine(_loader.WaitForLoad());
        Until(() => _loader.Done);
    }

    protected string[] Errors => [.. Lines.Where(line => line.StartsWith("Error", StringComparison.Ordinal))];

    private sealed class Loading : Component;
}
