/*
 * Shows a gift with its amount as not yet received; the base class resolves GiftId and decides
 * when Show is called.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetGiftCard : TemplateAmountCard<Gift>
{
    [Set, TemplateSymbol(TemplateSymbolType.GiftCard)] public string GiftId { get; set; } = "";

    protected override string ItemId => GiftId;
    protected override Gift Find(string id) => Data.Gifts.Need(id);

    protected override void Show(Gift item, int amount) => Place<GiftCard>().Setup(item, this, amount, isReceived: false, showScrim: false);
}
