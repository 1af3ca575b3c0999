using Vantorial.Engine;

namespace QV;

/// <summary>
/// The base of elements that show or hide their object. If the condition can't be evaluated, the object is hidden.
/// </summary>
public abstract class TemplateVisibility : TemplateAssetElement
{
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        try { Object.Active = IsShown(view); }
        catch
        {
            Object.Active = false;
            throw;
        }
    }

    protected abstract bool IsShown(ITemplateSource view);
}
