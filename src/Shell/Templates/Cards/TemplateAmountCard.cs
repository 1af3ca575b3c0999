using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A card of an item with an amount. An empty id or amount keeps the current one.</summary>
public abstract class TemplateAmountCard<T> : TemplateCardElement where T : class
{
    private T? _item;
    private int _amount;

    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Amount { get; set; } = "";

    protected abstract string ItemId { get; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (view.Value(ItemId) is { Length: > 0 } id)
        {
            _amount = view.Number(Amount, ifEmpty: _amount);
            _item = Find(id);
        }
        if (_item is null) Clear();
        else Show(_item, _amount);
    }

    protected abstract T Find(string id);
    protected abstract void Show(T item, int amount);
}
