using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the player's amounts of some currencies side by side and keeps them up to date. Its displays are reused.
/// </summary>
public sealed class NavigationBarDisplayCurrencies : Component, IUpdate
{
    private readonly List<Info> _infoList = [];

    /// <summary>The template of the displays.</summary>
    [Set] public required string Template { get; init; }

    /// <summary>The visible displays in order, followed by the spare ones.</summary>
    public IReadOnlyList<Info> InfoList => _infoList;

    /// <summary>The icon and the amount of one currency.</summary>
    public sealed class Info(SceneObject view)
    {
        private (long Amount, long Max)? _shown;

        public SceneObject View => view;
        public Currency? Currency { get; private set; }

        public void Show(Currency? currency)
        {
            view.Active = currency is not null;
            if (currency?.CurrencyId == Currency?.CurrencyId) return;
            Currency = currency;
            view.GetBelow<AsyncImage>(inactiveToo: true)!.Setup(currency?.Asset);
            view.GetBelow<Label>(inactiveToo: true)!.Text = "";
            _shown = null;
        }

        /// <summary>Includes the limit if the currency has one.</summary>
        public void Refresh(Profile.Player player)
        {
            if (Currency is not { } currency) return;
            var balance = player.Currencies?.GetValueOrDefault(currency.CurrencyId);
            var max = balance?.Max ?? currency.MaxValue;
            var amount = balance?.GetEstimatedAmountNow(max) ?? 0;
            if (_shown == (amount, max) || (_shown is { } shown && ChromeController.HoldsCounter(shown.Amount, amount))) return;
            _shown = (amount, max);
            view.GetBelow<Label>(inactiveToo: true)!.Text = max is < 1 or >= int.MaxValue
                ? Util.Format("{0:+}", amount)
                : Util.Format("{0:+}/{1:+}", amount, max);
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

    public void Update()
    {
        if (ProfileManager.Player is not { } player) return;
        foreach (var info in _infoList) info.Refresh(player);
    }
}
