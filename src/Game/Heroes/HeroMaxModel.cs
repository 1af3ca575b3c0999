namespace QV;

/// <summary>Offers more room for heroes: because the player has asked for it, or because there are too many of them.</summary>
[Place("HeroMax")]
public sealed class HeroMaxModel : SceneModel
{
    public enum Reason { IncreaseCapacity, OverCapacity }

    public Reason Why { get; init; }

    /// <summary>The screen that it was opened from, and the mission that could not start.</summary>
    public Scene FromScene { get; private set; }
    public string MissionId { get; init; } = "";

    public override Scene Scene => Scene.HeroMaxModal;
    public override bool IsModal => true;
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;

    public override void SetOrigin(Scene scene, string info) => FromScene = scene;

    public static void Open(Reason why, Scene from, string missionId = "")
    {
        Analytics.Instance.NavigationButtonPress($"{from}", missionId, $"{Scene.HeroMaxModal}", "");
        ModalManager.Instance.PushModal(new HeroMaxModel { Why = why, FromScene = from, MissionId = missionId });
    }
}
