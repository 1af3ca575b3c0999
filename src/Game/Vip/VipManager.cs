using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Decides when to notify a VIP member of a new level, and describes the subscription to views.</summary>
public static class VipManager
{
    /// <summary>The symbols with their types and values.</summary>
    private static readonly (string Name, TemplateSymbolType Type, Func<Player, VipInfo?, string> Value)[] Implicits =
    [
        ("vip.xp", TemplateSymbolType.Number, static (player, _) => $"{player.GetVipXp()}"),
        ("vip.xpMax", TemplateSymbolType.Number, static (player, _) => $"{player.GetVipXpToNextVipLevel()}"),
        ("vip.xpText", TemplateSymbolType.String, static (player, _) => Util.Format("{0:N0}", player.GetVipXp())),
        ("vip.xpTextMax", TemplateSymbolType.String, static (player, _) => Util.Format("{0:N0}", player.GetVipXpToNextVipLevel())),
        ("vip.level", TemplateSymbolType.String, static (player, _) => player.GetVipLevelDisplay()),
        ("vip.isVip.visible", TemplateSymbolType.Flag, static (_, info) => info?.Active == true ? "YES" : ""),
        ("vip.isMaxVipLevel.visible", TemplateSymbolType.Flag, static (player, _) => player.IsAtMaxVipLevel() ? "YES" : ""),
    ];

    /// <summary>Declares the symbols about the subscription, which several views provide.</summary>
    public static void PromiseVipImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (name, type, _) in Implicits) addImplicit(type, name);
    }

    /// <param name="info">By default, the player's own.</param>
    public static void DeliverVipImplicits(TemplateSymbols replacements, Player player, VipInfo? info = null)
    {
        foreach (var (name, _, value) in Implicits) replacements.Add(name, value(player, info ?? player.VipInfo));
    }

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
