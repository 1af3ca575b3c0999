namespace QV;

/// <summary>The page to which the screens of raid bosses return that were opened from the gallery.</summary>
public sealed class RaidBossStatesModel : SceneModel
{
    public override Scene Scene => Scene.DebugScreen;
    public override string SceneFile => "RaidBossStates";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;
    public override Interruptions Interruptions => Interruptions.None;

    /// <summary>The ids of the bosses, in the order of their states. Null until they exist.</summary>
    public List<string>? Bosses { get; set; }

    /// <summary>The state that the page shows on the boss's screen, and that with its rewards.</summary>
    public int[] Choices { get; } = new int[2];
}
