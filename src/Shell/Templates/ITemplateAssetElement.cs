using Vantorial.Engine;

namespace QV;

/// <summary>An element of a configured view.</summary>
public interface ITemplateAssetElement
{
    /// <summary>The screen that contains the view, for the history of presses.</summary>
    Scene AnalyticsFromScene { get; set; }
    string? AnalyticsFromInfo { get; set; }

    /// <param name="source">Runs the element's routines.</param>
    void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source);
}
