namespace QV;

/// <summary>Where the player is in the middle of a battle or a surprise. Whatever wants his attention waits until he is out.</summary>
public static class AbsorbingScenes
{
    public static IReadOnlyCollection<Scene> All { get; } = [Scene.BattleTraversal, Scene.MissionSuccess, Scene.FortunesFavor, Scene.GachaResults, Scene.GachaResultsModern];

    /// <summary>Here no rank or level is announced.</summary>
    public static IReadOnlyCollection<Scene> WithoutPromotions { get; } = [Scene.LoadingScreen, .. All, Scene.CrateRedeem];

    /// <summary>Here gained experience is not shown: the screen tells it itself, or has no room.</summary>
    public static IReadOnlyCollection<Scene> WithoutXpToasts { get; } = [.. WithoutPromotions, Scene.RaidBossRewards];
}
