using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Decides when to notify a VIP member of a new level, and describes the subscription to views.</summary>
public static class VipManager
{
    private static readonly ViewSymbols<(Player Player, VipInfo? Info)> Symbols = new()
    {
        { TemplateSymbolType.Number, "vip.xp", static vip => $"{vip.Player.GetVipXp()}" },
        { TemplateSymbolType.Number, "vip.xpMax", static vip => $"{vip.Player.GetVipXpToNextVipLevel()}" },
        { "vip.xpText", static vip => Util.Format("{0:N0}", vip.Player.GetVipXp()) },
        { "vip.xpTextMax", static vip => Util.Format("{0:N0}", vip.Player.GetVipXpToNextVipLevel()) },
        { "vip.level", static vip => vip.Player.GetVipLevelDisplay() },
        { "vip.isVip.visible", static vip => vip.Info?.Active == true },
        { "vip.isMaxVipLevel.visible", static vip => vip.Player.IsAtMaxVipLevel() },
    };

    /// <summary>Declares the symbols about the subscription, which several views provide.</summary>
    public static void PromiseVipImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);

    /// <param name="info">By default, the player's own.</param>
    public static void DeliverVipImplicits(TemplateSymbols replacements, Player player, VipInfo? info = null) =>
        Symbols.Deliver(replacements, (player, info ?? player.VipInfo));

    public static bool ShouldShowLevelUpModal(SceneModel? sceneModel, IReadOnlyList<SceneRecord> modalStack) =>
        sceneModel?.Interruptions.HasFlag(Interruptions.Promotions) == true && ConfigManager.Data is { VipSettings: { HideVipUI: false } settings }
        && ProfileManager.Player is { } player && !player.IsAtMaxVipLevel() && player.HasPendingVipLevelUp
        && modalStack.Select(static record => record.Model).OfType<VipInfoModalModel>().FirstOrDefault()?.VipPrefabId != settings.VipLevelUpModalPrefab;

    /// <summary>Returns the colour for a friend's resting time, which stands out if the subscription shortens it.</summary>
    public static Color GetRestingColor(Color defaultColor) => GetPerkColor(ConfigManager.Data.VipSettings?.VipSocialRestingImproveScale, defaultColor);

    /// <summary>Returns the colour for the time until a raid boss can be shared again, which stands out if the subscription shortens it.</summary>
    public static Color GetRaidBossCooldownColor(Color defaultColor) =>
        GetPerkColor(ConfigManager.Data.VipSettings?.VipRaidBossShareCooldownImproveScale, defaultColor);

    private static Color GetPerkColor(double? improvement, Color defaultColor) =>
        improvement > 1 && ProfileManager.Player?.VipInfo is { IsStatusActive: true }
            ? Util.StringToColor(ConfigManager.Data.VipSettings.VipTextColorHex) : defaultColor;
}
