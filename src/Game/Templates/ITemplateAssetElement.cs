using Vantorial.Engine;

namespace QV;

/// <summary>A part of a view that is worded by the configuration.</summary>
public interface ITemplateAssetElement
{
    /// <summary>Where it is shown, for the history of presses.</summary>
    Scene AnalyticsFromScene { get; set; }
    string? AnalyticsFromInfo { get; set; }

    void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source);
}

/// <summary>Knows what the symbols of a view stand for.</summary>
public interface ITemplateSource
{
    /// <param name="isString">A text for the player, in his language.</param>
    string GetReplacement(string symbol, bool isString);
}
