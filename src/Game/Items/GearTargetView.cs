using QV.Config;

namespace QV;

/// <summary>A row with the heroes that a relic or a scroll affects.</summary>
public sealed class GearTargetView : TemplateAssetView<GearTarget>
{
    private static readonly ViewSymbols<GearTarget?> Symbols = new()
    {
        { "gear.target.display", static target => $"{target?.Display}" },
        { "gear.target.description", static target => $"{target?.Description}" },
        { TemplateSymbolType.AsyncSprite, "gear.target.icon", static target => target?.IconAsset?.AssetId },
    };

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);
}
