namespace QV;

/// <summary>A page of the gallery with elements for templates. It returns when a screen is closed that one of its buttons has opened.</summary>
/// <param name="page">The name of the scene.</param>
public sealed class TemplateElementsModel(string page) : SceneModel
{
    public override Scene Scene => Scene.DebugScreen;
    public override string SceneFile => page;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.None;
    public override Interruptions Interruptions => Interruptions.None;
}
