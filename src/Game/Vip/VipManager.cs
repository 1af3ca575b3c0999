using Vantorial.Engine;

namespace QV;

/// <summary>What the subscription changes on screens.</summary>
public static class VipManager
{
    /// <summary>Returns the color of a helper's resting time, which differs if the subscription has shortened it.</summary>
    public static Color GetRestingColor(Color usual) =>
        ProfileManager.Player?.VipInfo is { IsStatusActive: true } && ConfigManager.Data.VipSettings is { VipSocialRestingImproveScale: > 1 } settings ? Util.StringToColor(settings.VipTextColorHex) : usual;

    /// <summary>Decides when to notify a member of a new level.</summary>
    public static bool ShouldShowLevelUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.Promotions) == true && ConfigManager.Data is { VipSettings: { HideVipUI: false } settings }
        && ProfileManager.Player is { } player && !player.IsAtMaxVipLevel() && player.HasPendingVipLevelUp
        && modalStack.Select(static record => record.Model).OfType<VipInfoModalModel>().FirstOrDefault()?.VipPrefabId != settings.VipLevelUpModalPrefab;
}
