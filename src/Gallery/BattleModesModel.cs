namespace QV;

/// <summary>The page to which battles return that were started from the gallery.</summary>
public sealed class BattleModesModel : SceneModel
{
    public override Scene Scene => Scene.DebugScreen;
    public override string SceneFile => "BattleModes";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;
    public override Interruptions Interruptions => Interruptions.None;

    /// <summary>The chosen team.</summary>
    public int Team { get; set; }

    /// <summary>The chosen opponent of each mode.</summary>
    public int[] Choices { get; } = new int[Enum.GetValues<BattleModesController.Mode>().Length];
}
