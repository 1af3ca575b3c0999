using System.Collections;
using System.Text;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a template in the gallery, with its configuration beside it.</summary>
public sealed class TemplatePage : Component
{
    private readonly AssetLoader _loader = new("TemplatePage");
    private TemplateAssetView? _view;

    /// <summary>The initial template.</summary>
    [Set] public required string PrefabId { get; init; }

    /// <summary>The parent of the template.</summary>
    [Set] public required SceneObject Stage { get; init; }

    /// <summary>Shows the template's symbols.</summary>
    [Set] public Label? Words { get; init; }

    /// <summary>The player's level; the rank is one higher.</summary>
    [Set] public int Level { get; set; }

    public void Show(string prefabId)
    {
        StopRoutines();
        StartRoutine(Load(ConfigManager.Data.TemplatePrefabs[prefabId]));
    }

    /// <summary>Increases the rank by one.</summary>
    public void Promote()
    {
        ProfileManager.Instance.ApplyUpdate(TemplateSamples.PlayerOfLevel(++Level));
        _view.Live()?.OnProfileRefresh();
    }

    protected override void OnFirstFrame()
    {
        ConfigManager.Instance.Use(TemplateSamples.Write(ServerTimeManager.Instance.GetUTC()));
        ProfileManager.Instance.ApplyUpdate(TemplateSamples.PlayerOfLevel(Level));
        Show(PrefabId);
    }

    protected override void OnDestroyed() => _loader.ReleaseAll();

    private IEnumerator Load(TemplatePrefab prefab)
    {
        _loader.ReleaseAll();
        TemplateUtilities.PrefetchAssets(_loader, [new(TemplateSymbolType.TemplatePrefab, prefab.TemplatePrefabId!)]);
        yield return _loader.WaitForLoad();
        _view.Live()?.Destroy();
        _view = _loader.GetSync<ObjectTemplate>(ConfigManager.Data.Assets[prefab.AssetId])!.Make(Stage).Need<TemplateAssetView>();
        _view.Setup(_loader, prefab.TemplateIds);
        if (Words.IsAlive()) Words.Text = WordsOf(prefab);
    }

    private static string WordsOf(TemplatePrefab prefab)
    {
        var text = new StringBuilder();
        foreach (var word in prefab.TemplateIds.SelectMany(id => ConfigManager.Data.Templates[id]))
            text.Append($"<color=#8fd8cc>{word.SymbolId}</color>  {RichText.Escape(word.GetReplacement())}<br>");
        return text.ToString();
    }
}
