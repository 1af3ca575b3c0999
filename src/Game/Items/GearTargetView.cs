using QV.Config;

namespace QV;

/// <summary>A row with the heroes that a relic or a scroll affects.</summary>
public sealed class GearTargetView : TemplateAssetView<GearTarget>
{
    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.String, "gear.target.display");
        addImplicit(TemplateSymbolType.String, "gear.target.description");
        addImplicit(TemplateSymbolType.AsyncSprite, "gear.target.icon");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        replacements.Add("gear.target.display", $"{Model?.Display}");
        replacements.Add("gear.target.description", $"{Model?.Description}");
        replacements.Add("gear.target.icon", Model?.IconAsset?.AssetId ?? "");
    }
}
