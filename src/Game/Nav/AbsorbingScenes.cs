namespace QV;

/// <summary>Where the player is in the middle of a battle or a surprise. Whatever wants his attention waits until he is out.</summary>
public static class AbsorbingScenes
{
    public static IReadOnlyCollection<Scene> All { get; } = [Scene.BattleTraversal, Scene.MissionSuccess, Scene.FortunesFavor, Scene.GachaResults, Scene.GachaResultsModern];
}
