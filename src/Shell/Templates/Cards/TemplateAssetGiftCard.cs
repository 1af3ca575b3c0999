using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetGiftCard : TemplateAmountCard<Gift>
{
    [Set, TemplateSymbol(TemplateSymbolType.GiftCard)] public string GiftId { get; set; } = "";

    protected override string ItemId => GiftId;
    protected override OrderedMap<string, Gift> Table => Data.Gifts;

    protected override void Show(Gift item, int amount) => Place<GiftCard>().Setup(item, this, amount, isReceived: false, showScrim: false);
}
