using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>A configured view about the subscription.</summary>
public sealed class VipInfoView : TemplateAssetView<VipInfo>
{
    private static readonly string[] Numbers = ["vip.xp", "vip.xpMax"], Texts = ["vip.xpText", "vip.xpTextMax", "vip.level", "vip.exclusive.item.display"],
        Flags = ["vip.isVip.visible", "vip.isMaxVipLevel.visible"];

    /// <summary>The name of what the player can't have without the subscription.</summary>
    public string ExclusiveItemDisplay { get; set; } = "";

    private static Data Data => ConfigManager.Data;

    /// <summary>Returns the number of a level, whose place counts from 0.</summary>
    public static int GetLevelForDisplay(int level) => Data.VipLevelCurve.Count == 0 ? 0 : Data.VipLevelCurve[Math.Min(level, Data.VipLevelCurve.Count - 1)].Level;

    /// <summary>The texts of its templates may contain symbols too, such as the player's level.</summary>
    public override string GetReplacement(string symbol, bool isString)
    {
        var text = base.GetReplacement(symbol, isString);
        return isString ? TemplateAssetText.ReplaceText(text, this) : text;
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var name in Numbers) addImplicit(TemplateSymbolType.Number, name);
        foreach (var name in Texts) addImplicit(TemplateSymbolType.String, name);
        foreach (var name in Flags) addImplicit(TemplateSymbolType.Flag, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var player = ProfileManager.Player!;
        var (xp, xpToNextLevel) = (player.GetVipXp(), player.GetVipXpToNextVipLevel());
        replacements.Add("vip.xp", $"{xp}");
        replacements.Add("vip.xpMax", $"{xpToNextLevel}");
        replacements.Add("vip.xpText", Util.Format("{0:N0}", xp));
        replacements.Add("vip.xpTextMax", Util.Format("{0:N0}", xpToNextLevel));
        replacements.Add("vip.level", player.GetVipLevelDisplay());
        replacements.Add("vip.exclusive.item.display", ExclusiveItemDisplay);
        replacements.Add("vip.isVip.visible", Model?.Active == true ? "YES" : "");
        replacements.Add("vip.isMaxVipLevel.visible", player.IsAtMaxVipLevel() ? "YES" : "");
    }
}
