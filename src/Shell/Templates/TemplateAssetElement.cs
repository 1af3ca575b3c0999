using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The usual part of a template: it reads its symbols and changes what is beside it.</summary>
public abstract class TemplateAssetElement : Component, ITemplateAssetElement
{
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    protected static Data Data => ConfigManager.Data;

    public abstract void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source);
}

/// <summary>A part of a view that shows a certain kind of thing, and gets it whole.</summary>
public abstract class TemplateAssetElement<T> : PoolableObject where T : class
{
    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public abstract void Setup(T? model, AssetLoader? loader, ITemplateSource view);
}
