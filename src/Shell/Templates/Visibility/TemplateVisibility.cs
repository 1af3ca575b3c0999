using Vantorial.Engine;

namespace QV;

/// <summary>Switches its own object on or off, with all that is below it. What can't be decided stays off.</summary>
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
