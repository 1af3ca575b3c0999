using QV.Config;

namespace QV;

/// <summary>A row with the battles in which a relic or a scroll has an effect.</summary>
public sealed class GearSituationView : TemplateAssetView<GearSituation>
{
    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.String, "gear.situation.display");
        addImplicit(TemplateSymbolType.String, "gear.situation.description");
        addImplicit(TemplateSymbolType.AsyncSprite, "gear.situation.icon");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        replacements.Add("gear.situation.display", $"{Model?.Display}");
        replacements.Add("gear.situation.description", $"{Model?.Description}");
        replacements.Add("gear.situation.icon", Model?.IconAssetId ?? "");
    }
}
