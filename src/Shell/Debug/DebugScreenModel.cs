namespace QV;

/// <summary>The developers' page. Other modals above it destroy it, so what has to last until it is rebuilt is kept here.</summary>
public sealed class DebugScreenModel : SceneModel
{
    /// <summary>The category whose controls are shown. Empty while the list of categories is.</summary>
    public string FocusedCategory { get; set; } = "";

    /// <summary>A button that the developer has confirmed. It is pressed when the page is built again.</summary>
    public string FocusedButton { get; set; } = "";

    public override Scene Scene => Scene.DebugScreen;
    public override bool IsModal => true;
    public override string NavigationBarContext => "DEBUG";

    /// <summary>Returns null for players, so that no link leads here.</summary>
    [Place("DebugScreen")]
    public static SceneModel? Create(string _) => DebugOptions.ShowDebugOptions ? new DebugScreenModel() : null;
}
