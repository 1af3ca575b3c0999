namespace QV;

/// <summary>The page with all states of a guild war.</summary>
public sealed class GuildWarStatesModel : SceneModel
{
    public override Scene Scene => Scene.DebugScreen;
    public override string SceneFile => "GuildWarStates";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.None;
    public override Interruptions Interruptions => Interruptions.None;
}
