using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>The effect on the card of a duplicate skin, or of surplus shards, that is converted to dust. The template removes itself.</summary>
public sealed class TemplateAutoDustView : TemplateAssetView<AutoDustClaimResult>
{
    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => addImplicit(TemplateSymbolType.Flag, "autodust.isSkinShard");

    public override void DeliverImplicits(TemplateSymbols replacements) => replacements.Add("autodust.isSkinShard",
        Model is { DustedItemType: LootItemType.Catalyst } && ConfigManager.Data.Catalysts.GetValueOrDefault(Model.DustedItemId)?.IsSkinShard == true
            ? "YES"
            : "");
}
