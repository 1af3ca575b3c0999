using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A configured view about the subscription.</summary>
public sealed class VipInfoView : TemplateAssetView<VipInfo>
{
    private const string ExclusiveItem = "vip.exclusive.item.display";

    /// <summary>A layout group. The page of the subscription makes the view as high as this group, or else as its template.</summary>
    [Set] public LayoutRect? DynamicHeightPanel { get; init; }

    /// <summary>The name of what the player can't have without the subscription.</summary>
    public string ExclusiveItemDisplay { get; set; } = "";

    /// <summary>The texts of its templates may contain symbols too, such as the player's level.</summary>
    public override string GetReplacement(string symbol, bool isString)
    {
        var text = base.GetReplacement(symbol, isString);
        return isString ? TemplateAssetText.ReplaceText(text, this) : text;
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        VipManager.PromiseVipImplicits(addImplicit);
        addImplicit(TemplateSymbolType.String, ExclusiveItem);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        VipManager.DeliverVipImplicits(replacements, ProfileManager.Player, Model);
        replacements.Add(ExclusiveItem, ExclusiveItemDisplay);
    }
}
