/*
 * Shows a catalyst with its amount; the base class reads the symbols and keeps the last item, and
 * calls Find before Show.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetCatalystCard : TemplateAmountCard<Catalyst>
{
    [Set, TemplateSymbol(TemplateSymbolType.CatalystCard)] public string CatalystId { get; set; } = "";

    protected override string ItemId => CatalystId;
    protected override Catalyst Find(string id) => Data.Catalysts.Need(id);

    protected override void Show(Catalyst item, int amount) => Place<CatalystCard>().Setup(item, this, amount, 0, showScrim: false);
}
