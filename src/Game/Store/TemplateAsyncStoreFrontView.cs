namespace QV;

/// <summary>Shows a whole store, and loads the templates of its items when they are first on sale.</summary>
public sealed class TemplateAsyncStoreFrontView : TemplateStoreFrontView
{
    protected override bool LoadsOnDemand => true;
}
