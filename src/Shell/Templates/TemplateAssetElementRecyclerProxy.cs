using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetElementRecyclerProxy : Component, ITemplateAssetElementRecycler
{
    [Set] public SceneObject? Proxy { get; set; }

    public void Recycle()
    {
        if (Proxy.Live() is not { } proxy) return;
        foreach (var recycler in proxy.GetAllBelow<ITemplateAssetElementRecycler>(inactiveToo: true)) recycler.Recycle();
    }
}
