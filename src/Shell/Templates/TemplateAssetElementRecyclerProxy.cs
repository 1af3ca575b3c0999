using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetElementRecyclerProxy : Component, ITemplateAssetElementRecycler, IElementProxy
{
    [Set] public SceneObject? Proxy { get; set; }

    public void Recycle()
    {
        foreach (var recycler in this.FindElements<ITemplateAssetElementRecycler>()) recycler.Recycle();
    }
}
