namespace QV;

/// <summary>Decides when to notify a VIP member of a new level.</summary>
public static class VipManager
{
    public static bool ShouldShowLevelUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.Promotions) == true && ConfigManager.Data is { VipSettings: { HideVipUI: false } settings }
        && ProfileManager.Player is { } player && !player.IsAtMaxVipLevel() && player.HasPendingVipLevelUp
        && modalStack.Select(static record => record.Model).OfType<VipInfoModalModel>().FirstOrDefault()?.VipPrefabId != settings.VipLevelUpModalPrefab;
}
