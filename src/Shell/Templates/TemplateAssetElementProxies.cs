using Vantorial.Engine;

namespace QV;

// They stand where an element was before it moved to another place of the screen, so that its view still reaches it.

/// <summary>Passes on the setup. It takes what it stands for along when it goes.</summary>
public sealed class TemplateAssetElementProxy : TemplateAssetElement
{
    public SceneObject? Proxy { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (Proxy.Live() is { } proxy) proxy.GetAllBelow<ITemplateAssetElement>(inactiveToo: true).SetupAll(assetLoader, view, source);
    }

    protected override void OnDestroyed() => Proxy.Live()?.Destroy();
}

public sealed class TemplateAssetElementRecyclerProxy : Component, ITemplateAssetElementRecycler
{
    public SceneObject? Proxy { get; set; }

    public void Recycle()
    {
        if (Proxy.Live() is not { } proxy) return;
        foreach (var recycler in proxy.GetAllBelow<ITemplateAssetElementRecycler>(inactiveToo: true)) recycler.Recycle();
    }
}

public sealed class TemplateAssetElementRefreshProxy : Component, ITemplateAssetElementRefresh
{
    public SceneObject? Proxy { get; set; }

    /// <summary>Due at once.</summary>
    public DateTime NextRefreshTime { get; private set; }

    public void Refresh()
    {
        if (Proxy.Live() is { } proxy)
            NextRefreshTime = proxy.GetAllBelow<ITemplateAssetElementRefresh>(inactiveToo: true).RefreshAll(ServerTimeManager.Instance.GetUTC(), this);
    }
}
