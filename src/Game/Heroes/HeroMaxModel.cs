namespace QV;

/// <summary>Offers more room for heroes: because the player has asked for it, or because there are too many of them.</summary>
public sealed class HeroMaxModel : SceneModel
{
    public enum Reason { IncreaseCapacity, OverCapacity }

    public Reason Why { get; init; }

    /// <summary>The screen that it was opened from, and the mission that could not start.</summary>
    public Scene FromScene { get; init; }
    public string MissionId { get; init; } = "";

    public override Scene Scene => Scene.HeroMaxModal;
    public override bool IsModal => true;
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;

    public static void Open(Reason why, Scene from, string missionId = "")
    {
        Analytics.Instance.NavigationButtonPress($"{from}", missionId, $"{Scene.HeroMaxModal}", "");
        ModalManager.Instance.PushModal(new HeroMaxModel { Why = why, FromScene = from, MissionId = missionId });
    }
}
