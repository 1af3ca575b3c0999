using BenchmarkDotNet.Attributes;
using QV;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace Vantorial.Bench;

/// <summary>Updating a view with 50 template elements. Goal: under 1 ms, with or without scripts.</summary>
[MemoryDiagnoser]
public class TemplateViews
{
    private const int Rows = 10;

    private readonly List<string> _templates = ["offer"];
    private World _world = null!;
    private TemplateAssetView _view = null!;

    [Params(false, true)]
    public bool HasScripts { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _world = new World(new ManualTime());
        GameParts.AddTo(_world);
        var data = new Data();
        QV.Content.Members.Complete(data);
        data.Templates["offer"] = [.. new[] { ("title", "Lantern"), ("price", "30"), ("paint", "#ffc23c"), ("flag", "YES"),
            ("place", "<\"x\": 10>") }.Select(word => new TemplateReplacement(word.Item1, word.Item2))];
        ConfigManager.Instance.Use(data);

        var page = new SceneObject("page", _world.AddScene("Bench").Root, layout: true);
        _view = page.Add<TemplateAssetView>();
        for (var row = 0; row < Rows; row++)
        {
            var view = new SceneObject("row", page);
            view.Add(new Label { Text = "{title} for {price}" });
            view.Add(new TemplateAssetText());
            view.Add(new TemplateAssetColor { ColorString = "{paint}" });
            view.Add(new TemplateAssetTransform { TransformString = "{place}" });
            view.Add(new TemplateAssetVisibilityFlag { Flag = "{flag}" });
            view.Add(new TemplateAssetTextGradient { FontGradientString = "#fff3bc, #fff3bc, #e08a1e, #e08a1e" });
        }
        if (HasScripts)
            page.Add(new TemplateAssetExpression
            {
                Expressions =
                [
                    new() { Key = "price", Expression = "Number({title}.length) * 5" },
                    new() { Key = "flag", Expression = "{price} > 5 ? 'YES' : ''" },
                ],
            });
    }

    [GlobalCleanup]
    public void Cleanup() => _world.Dispose();

    [Benchmark]
    public void SetUpAgain() => _view.Setup(null, _templates);
}
