namespace QV;

/// <summary>Shows the player's heroes one after another, for developers.</summary>
public sealed class HeroTestModel : SceneModel
{
    public override Scene Scene => Scene.HeroDetails;
    public override string SceneFile => "HeroTest";
    public override ChromeLayout ChromeLayout => ChromeLayout.None;
}
