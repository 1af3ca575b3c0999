/*
 * Shows a scroll with its amount; the base class looks it up through Find and hands the kept item
 * to Show.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetScrollCard : TemplateAmountCard<Scroll>
{
    [Set, TemplateSymbol(TemplateSymbolType.ScrollCard)] public string ScrollId { get; set; } = "";

    protected override string ItemId => ScrollId;
    protected override Scroll Find(string id) => Data.Scrolls.Need(id);

    protected override void Show(Scroll item, int amount) => Place<ScrollCard>().Setup(item, this, amount, showScrim: false);
}
