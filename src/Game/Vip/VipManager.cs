using Vantorial.Engine;

namespace QV;

/// <summary>Decides when to notify a VIP member of a new level.</summary>
public static class VipManager
{
    public static bool ShouldShowLevelUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.Promotions) == true && ConfigManager.Data is { VipSettings: { HideVipUI: false } settings }
        && ProfileManager.Player is { } player && !player.IsAtMaxVipLevel() && player.HasPendingVipLevelUp
        && modalStack.Select(static record => record.Model).OfType<VipInfoModalModel>().FirstOrDefault()?.VipPrefabId != settings.VipLevelUpModalPrefab;

    /// <summary>Returns the colour for a friend's resting time, which stands out if the subscription shortens it.</summary>
    public static Color GetRestingColor(Color defaultColor) =>
        ProfileManager.Player?.VipInfo is { IsStatusActive: true } && ConfigManager.Data.VipSettings is { VipSocialRestingImproveScale: > 1 } settings
            ? Util.StringToColor(settings.VipTextColorHex)
            : defaultColor;
}
