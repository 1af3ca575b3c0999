/*
 * Shows a crate with its amount; the base class resolves CrateId through Find and passes the kept
 * item to Show.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetCrateCard : TemplateAmountCard<Crate>
{
    [Set, TemplateSymbol(TemplateSymbolType.CrateCard)] public string CrateId { get; set; } = "";

    protected override string ItemId => CrateId;
    protected override Crate Find(string id) => Data.Crates.Need(id);

    protected override void Show(Crate item, int amount) => Place<CrateCard>().Setup(item, this, amount, showScrim: false);
}
