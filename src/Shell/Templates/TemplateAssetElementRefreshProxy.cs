using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetElementRefreshProxy : Component, ITemplateAssetElementRefresh, ITemplateAssetElementRecycler, IElementProxy
{
    [Set] public SceneObject? Proxy { get; set; }

    /// <summary>Due immediately after each set-up.</summary>
    public DateTime NextRefreshTime { get; private set; }

    public void Refresh()
    {
        if (Proxy.IsAlive())
            NextRefreshTime = this.FindElements<ITemplateAssetElementRefresh>().RefreshAll(ServerTimeManager.Instance.GetUTC(), this);
    }

    /// <summary>The elements may change their times when they are set up again.</summary>
    public void Recycle() => NextRefreshTime = default;
}
