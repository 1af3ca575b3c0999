using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of template elements that read their symbols and change the component beside them.</summary>
public abstract class TemplateAssetElement : Component, ITemplateAssetElement
{
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    protected static Data Data => ConfigManager.Data;

    public abstract void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source);
}

/// <summary>An element that shows a record of one type and receives the whole record.</summary>
public abstract class TemplateAssetElement<T> : PoolableObject where T : class
{
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public abstract void Setup(T? model, AssetLoader? loader, ITemplateSource view);
}
