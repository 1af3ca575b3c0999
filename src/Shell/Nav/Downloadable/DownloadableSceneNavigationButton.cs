using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a screen that is defined in the configuration.</summary>
public sealed class DownloadableSceneNavigationButton : Component, ITemplateAssetElement
{
    private string? _originalId;

    /// <summary>A screen id, or a template symbol that contains one.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.DownloadableScene)] public string DownloadableSceneId { get; set; } = "";

    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public void Setup(AssetLoader? assetLoader, ITemplateSource? view, Component source)
    {
        ReplaceId(view);
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed);
    }

    /// <summary>Keeps the template's symbol, so that the next view can replace it again.</summary>
    public void ReplaceId(ITemplateSource? view)
    {
        _originalId ??= DownloadableSceneId;
        DownloadableSceneId = view?.GetReplacement(_originalId, isString: false) ?? _originalId;
    }

    public void OnButtonPressed(object? param)
    {
        if (DownloadableSceneModel.For(DownloadableSceneId) is not { } model)
        {
            World.Log.Warning($"\"{Object.Path}\" leads to {DownloadableSceneId}, which the configuration does not have");
            return;
        }
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", $"{Scene.DownloadableScene}", DownloadableSceneId);
        SceneManager.Instance.PushScene(model);
    }

    protected override void OnEnabled() => Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed);
}
