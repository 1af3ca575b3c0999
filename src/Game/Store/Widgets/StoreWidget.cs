using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A button that leads to a store, with the store's name and the player's balance of its first currency.</summary>
public sealed class StoreWidget : TemplateButton
{
    private CardText? _text;
    private string _id = "";

    [Set, TemplateSymbol(TemplateSymbolType.Store)] public string StoreId { get; set; } = "";

    /// <summary>Names the values: "{store.display}: {player.currency.amount:N0}".</summary>
    [Set] public Label? Text { get; init; }

    [Set] public AsyncImage? CurrencyImage { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        base.Setup(assetLoader, view, source);
        _id = view.Value(StoreId);
        var store = Data.Stores[_id];
        var currency = store.CurrencyIds.FirstOrDefault() ?? "";
        CurrencyImage.Live()?.Setup(Data.Currencies.GetValueOrDefault(currency)?.Asset);
        if (Text.IsAlive()) (_text ??= new(Text, "store.display", "player.currency.amount"))
            .Show($"{store.Display}", ProfileManager.Player.GetCurrency(currency)?.AmountNow ?? 0);
    }

    public override void OnButtonPressed(object? param)
    {
        NavigationUtil.LeaveModal(this);
        LogNavigation($"{Scene.StoreCurrencies}", _id);
        StoreCurrenciesSceneModel.OpenOrExplain(_id);
    }
}
