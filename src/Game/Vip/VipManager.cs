namespace QV;

/// <summary>When a member of the theatre's circle is told that he has risen in it.</summary>
public static class VipManager
{
    /// <summary>Here nobody is promoted: the player is in the middle of something.</summary>
    public static IReadOnlyCollection<Scene> RankupExcludedScenes { get; } = AbsorbingScenes.WithoutPromotions;

    /// <summary>And here he does not see what he has learned: the screen tells it itself, or has no room.</summary>
    public static IReadOnlyCollection<Scene> ToastExcludedScenes { get; } = AbsorbingScenes.WithoutXpToasts;

    public static bool ShouldShowLevelUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel is not null && !RankupExcludedScenes.Contains(sceneModel.Scene) && ConfigManager.Data is { VipSettings: { HideVipUI: false } settings }
        && ProfileManager.Player is { } player && !player.IsAtMaxVipLevel() && player.HasPendingVipLevelUp
        && modalStack.Select(static record => record.Model).OfType<VipInfoModalModel>().FirstOrDefault()?.VipPrefabId != settings.VipLevelUpModalPrefab;
}
