using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>Plays over the card of a skin, or of its pieces, that turns to dust. The template ends by itself.</summary>
public sealed class TemplateAutoDustView : TemplateAssetView<AutoDustClaimResult>
{
    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => addImplicit(TemplateSymbolType.Flag, "autodust.isSkinShard");

    public override void DeliverImplicits(TemplateSymbols replacements) => replacements.Add("autodust.isSkinShard",
        Model is { DustedItemType: LootItemType.Catalyst } && ConfigManager.Data.Catalysts.GetValueOrDefault(Model.DustedItemId)?.IsSkinShard == true ? "YES" : "");
}
