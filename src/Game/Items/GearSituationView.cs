using QV.Config;

namespace QV;

/// <summary>A row with the battles in which a relic or a scroll has an effect.</summary>
public sealed class GearSituationView : TemplateAssetView<GearSituation>
{
    private static readonly ViewSymbols<GearSituation?> Symbols = new()
    {
        { "gear.situation.display", static situation => $"{situation?.Display}" },
        { "gear.situation.description", static situation => $"{situation?.Description}" },
        { TemplateSymbolType.AsyncSprite, "gear.situation.icon", static situation => situation?.IconAssetId },
    };

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);
}
