using Vantorial.Engine;

namespace QV;

/// <summary>A part of a view that is worded by the configuration.</summary>
public interface ITemplateAssetElement
{
    /// <summary>Where it is shown, for the history of presses.</summary>
    Scene AnalyticsFromScene { get; set; }
    string? AnalyticsFromInfo { get; set; }

    /// <param name="source">Runs the element's routines.</param>
    void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source);
}
