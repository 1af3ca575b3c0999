namespace QV;

/// <summary>When a member of the theatre's circle is told that he has risen in it.</summary>
public static class VipManager
{
    public static bool ShouldShowLevelUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.Promotions) == true && ConfigManager.Data is { VipSettings: { HideVipUI: false } settings }
        && ProfileManager.Player is { } player && !player.IsAtMaxVipLevel() && player.HasPendingVipLevelUp
        && modalStack.Select(static record => record.Model).OfType<VipInfoModalModel>().FirstOrDefault()?.VipPrefabId != settings.VipLevelUpModalPrefab;
}
