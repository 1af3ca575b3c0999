using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetElementRefreshProxy : Component, ITemplateAssetElementRefresh, IElementProxy
{
    [Set] public SceneObject? Proxy { get; set; }

    /// <summary>Due immediately.</summary>
    public DateTime NextRefreshTime { get; private set; }

    public void Refresh()
    {
        if (Proxy.IsAlive())
            NextRefreshTime = this.FindElements<ITemplateAssetElementRefresh>().RefreshAll(ServerTimeManager.Instance.GetUTC(), this);
    }
}
