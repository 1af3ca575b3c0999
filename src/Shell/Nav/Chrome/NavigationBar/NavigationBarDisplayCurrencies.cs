using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the player's amounts of some currencies side by side and keeps them up to date. Its displays are reused.
/// </summary>
public sealed class NavigationBarDisplayCurrencies : Component
{
    private readonly List<Info> _infoList = [];

    /// <summary>The template of the displays.</summary>
    [Set] public required string Template { get; init; }

    /// <summary>The visible displays in order, followed by the spare ones.</summary>
    public IReadOnlyList<Info> InfoList => _infoList;

    /// <summary>The icon and the amount of one currency.</summary>
    public sealed class Info(SceneObject view)
    {
        public SceneObject View => view;
        public Currency? Currency { get; private set; }

        public void Show(Currency? currency)
        {
            view.Active = currency is not null;
            if (currency?.CurrencyId == Currency?.CurrencyId) return;
            Currency = currency;
            view.NeedBelow<AsyncImage>(inactiveToo: true).Setup(currency?.Asset);
            if (currency is not null) view.NeedBelow<TemplateAssetCurrencyText>(inactiveToo: true).ShowBalance(currency);
        }
    }

    /// <summary>Skips ids that the configuration doesn't contain.</summary>
    public void LoadCurrencies(IEnumerable<string> currencyIds) =>
        LoadCurrencies([.. currencyIds.Select(id => ConfigManager.Data.Currencies.GetValueOrDefault(id)).OfType<Currency>()]);

    public void LoadCurrencies(IReadOnlyList<Currency> currencies)
    {
        if (_infoList.TakeWhile(info => info.Currency is not null).Select(info => info.Currency!.CurrencyId)
            .SequenceEqual(currencies.Select(currency => currency.CurrencyId)))
            return;
        List<Info> shown = [], rest = [.. _infoList];
        foreach (var currency in currencies) shown.Add(Take(info => info.Currency?.CurrencyId == currency.CurrencyId) ?? new(Object.Make(Template)));
        _infoList.Clear();
        _infoList.AddRange(shown);
        _infoList.AddRange(rest);
        for (var i = 0; i < _infoList.Count; i++)
        {
            _infoList[i].View.SiblingIndex = i;
            _infoList[i].Show(i < currencies.Count ? currencies[i] : null);
        }

        // Prefers the display that already shows the currency, then an unused one.
        Info? Take(Predicate<Info> fits)
        {
            var info = rest.Find(fits) ?? rest.Find(info => !currencies.Any(wanted => wanted.CurrencyId == info.Currency?.CurrencyId));
            if (info is not null) rest.Remove(info);
            return info;
        }
    }

    /// <inheritdoc cref="ChromeController.FindCounter"/>
    public AsyncImage? FindCounter(string currencyId) => _infoList.Find(info => info.Currency?.CurrencyId == currencyId)?.View.GetBelow<AsyncImage>();

    public void Clear()
    {
        foreach (var info in _infoList) info.View.Destroy();
        _infoList.Clear();
    }
}
