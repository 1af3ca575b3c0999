using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetElementRefreshProxy : Component, ITemplateAssetElementRefresh
{
    [Set] public SceneObject? Proxy { get; set; }

    /// <summary>Due immediately.</summary>
    public DateTime NextRefreshTime { get; private set; }

    public void Refresh()
    {
        if (Proxy.Live() is { } proxy)
            NextRefreshTime = proxy.GetAllBelow<ITemplateAssetElementRefresh>(inactiveToo: true).RefreshAll(ServerTimeManager.Instance.GetUTC(), this);
    }
}
