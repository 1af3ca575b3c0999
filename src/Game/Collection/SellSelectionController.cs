using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;
using static QV.OwnedItems;
using Mode = QV.SellSelectionModel.SellMode;

namespace QV;

/// <summary>Sells several cards at once, after a confirmation that lists the cards and the price.</summary>
public sealed class SellSelectionController : SceneController<SellSelectionModel>, IStaticLocalizer
{
    private static readonly LocalizedString SELL = LocalizedString.Create("SELL", "SELL");
    private static readonly LocalizedString SELLING = LocalizedString.Create("SELLING", "Selling...");
    private static readonly LocalizedString SELL_NOTHING_OWNED = LocalizedString.Create("SELL_NOTHING_OWNED", "There is nothing to sell.");

    /// <summary>The margin above the first row of lists without a header text.</summary>
    private const float GearMargin = 16;

    /// <summary>In order of selection.</summary>
    private readonly List<object> _selectedItems = [];

    private HashSet<string> _inUseIds = [];
    private CardTableSection _section = null!;
    private SellTexts _texts = null!;

    [Set] public required CardTable Cards { get; init; }

    /// <summary>The text above the heroes.</summary>
    [Set] public required SceneObject HeroHeader { get; init; }

    [Set] public required DarkenButton SellButton { get; init; }
    [Set] public required Label SellButtonText { get; init; }

    /// <summary>The displays for each currency that a sale can pay, with an icon and an amount.</summary>
    [Set] public required List<CardPrice> Prices { get; init; }

    private static Profile.Player Player => ProfileManager.Player;
    private static CardFilterManager Filters => CardFilterManager.Instance;

    public override SceneModel DebugSceneModel() => SellSelectionModel.ModelWithHero(Player.HeroesIter.LastOrDefault());

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _texts = SellTexts.For(Model.Mode);
        _inUseIds = Model.Mode == Mode.Hero ? TeamUtil.Instance.GetHeroIdsInUse() : TeamUtil.Instance.GetRelicIdsInUse();
        _section = new() { Header = Model.Mode == Mode.Hero ? HeroHeader : null, Spec = Spec(), NothingOwned = $"{SELL_NOTHING_OWNED}", SetupCard = SetupCard };
        _section.Filter();
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), $"{_texts.Title}", null, _ => OnSortButtonClicked(), _section.Spec!.HasSetFilters);
        SellButton.Setup(_ => StartRoutine(OnSellPressed()));
        Cards.Sections.Add(_section);
        if (Model.Mode != Mode.Hero) Cards.Table.TopMargin = GearMargin;
        Cards.Reload();
        var opened = _section.Cards.Index().FirstOrDefault(card => IdOf(card.Item) == Model.SelectedId, (Index: -1, Item: null!));
        if (opened.Index >= 0)
        {
            _selectedItems.Add(opened.Item);
            Cards.ScrollTo(0, opened.Index);
        }
        ShowSelection();
        StartRoutine(SetupTutorial());
        yield return null;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidDisappear() => Cards.Recycle();

    // --- The cards

    private CardFilterSpec Spec() => Model.Mode switch
    {
        Mode.Hero => Filters.GetHeroFilterSpec(),
        Mode.Relic => Filters.GetRelicFilterSpec(),
        Mode.Gambit => Filters.GetGambitFilterSpec(),
        _ => Filters.GetScrollFilterSpec(),
    };

    private void SetupCard(ItemCard card, object item)
    {
        var (currency, price) = PriceOf(item);
        card.Price(currency, price);
        card.Mark(_inUseIds.Contains(IdOf(item)) ? $"{LocalizedCardStrings.TEAM_ADD_HERO_IN_USE}" : null, number: _selectedItems.IndexOf(item) + 1);
        card.Button.Setup(_ => Toggle(item));
    }

    private void Toggle(object item)
    {
        var place = _selectedItems.IndexOf(item);
        if (place >= 0) _selectedItems.RemoveAt(place);
        else _selectedItems.Add(item);
        ShowSelection();
        // Either the new number appears, or all later ones have changed.
        foreach (var (_, card, shown) in Cards.VisibleCards())
            if (place < 0 ? shown == item : _selectedItems.IndexOf(shown) >= place) card.AnimateNumber(isNew: place < 0);
    }

    private void ShowSelection()
    {
        Cards.RefreshCards();
        var sums = Sums();
        SellButtonText.Text = $"{SELL}";
        foreach (var (place, price) in Prices.Index())
        {
            var (currency, amount) = sums.ElementAtOrDefault(place);
            price.CountTo(currency, amount);
        }
        // At least one hero has to remain.
        SellButton.Disabled = _selectedItems.Count == 0 || (Model.Mode == Mode.Hero && _selectedItems.Count >= Player.Heroes!.Count);
    }

    /// <summary>Returns the total price by currency.</summary>
    private List<(Currency Currency, long Amount)> Sums() =>
        [.. _selectedItems.Select(PriceOf).Where(static price => price.Currency is not null)
            .GroupBy(static price => price.Currency!, static price => price.Amount).Select(static sum => (sum.Key, sum.Sum()))];

    private static (Currency? Currency, long Amount) PriceOf(object item) => item switch
    {
        Profile.Hero hero => (hero.ConfigHero.SellCurrency, hero.Sell),
        Profile.Relic relic => (CurrencyOf(relic.ConfigRelic.SellCurrencyId), relic.Sell),
        Scroll scroll => (CurrencyOf(scroll.SellCurrencyId), scroll.SellAtAmount(Player.Scrolls!.GetValueOrDefault(scroll.ScrollId))),
        _ => default,
    };

    private static Currency? CurrencyOf(string id) => ConfigManager.Data.Currencies.GetValueOrDefault(id);

    /// <summary>Cards that the filter hides are deselected.</summary>
    private void OnSortButtonClicked() => Cards.OpenFilter(_section, _texts.SortTitle, chosen =>
    {
        switch (Model.Mode)
        {
            case Mode.Hero: Filters.SetHeroFilterSpec(chosen); break;
            case Mode.Relic: Filters.SetRelicFilterSpec(chosen); break;
            case Mode.Gambit: Filters.SetGambitFilterSpec(chosen); break;
            default: Filters.SetScrollFilterSpec(chosen); break;
        }
        _selectedItems.RemoveAll(item => !_section.Cards.Contains(item));
        NavigationBar.UpdateSortIcon(_section.Spec!.HasSetFilters);
        Cards.Table.VerticalNormalizedPosition = 1;
        ShowSelection();
    });

    // --- The sale

    private IEnumerator OnSellPressed()
    {
        if (ModalManager.Instance.ModalIsActive) yield break;
        var sale = Guid.NewGuid().ToString();
        var income = string.Concat(Sums().Select(static sum => Util.Format("* {0:N0} {1}\n", sum.Amount, sum.Currency.NameOf(sum.Amount))));
        // A kind of scroll is sold with all its copies.
        var count = _selectedItems.Sum(static item => item is Scroll scroll ? Player.Scrolls!.GetValueOrDefault(scroll.ScrollId) : 1);
        var question = (count == 1 ? _texts.Singular : _texts.Plural).Format(count, income);
        var answer = AlertViewModalModel.Ask(
            $"{_texts.Title}", $"{CardLoss.NamesOf(_selectedItems, _inUseIds)}\n\n{question}", $"{LocalizedButtonStrings.CANCEL_UPPERCASE}", $"{SELL}",
            advisesAgainst: CardLoss.IsInUse(_selectedItems, _inUseIds));
        yield return answer;
        if (answer.IsGiven) Analytics.Instance.NavigationButtonPress("HeroSell", sale, "HeroSell", answer.Value ? "Confirm" : "Cancel");
        if (answer.Value) yield return OnSellConfirmed(sale);
    }

    private IEnumerator OnSellConfirmed(string sale)
    {
        var ids = _selectedItems.ConvertAll(IdOf);
        if (Model.Mode == Mode.Hero)
            foreach (var hero in _selectedItems.Cast<Profile.Hero>()) Analytics.Instance.HeroSell(hero, sale);
        ThriftServer.BaseResponse response = Model.Mode switch
        {
            Mode.Hero => ThriftServer.Instance.Send(new GroupSellHeroRequest(ids)),
            Mode.Scroll => ThriftServer.Instance.Send(new GroupSellScrollRequest(ids, ids.ConvertAll(static id => Player.Scrolls!.GetValueOrDefault(id)))),
            _ => ThriftServer.Instance.Send(new GroupSellRelicRequest(ids)),
        };
        yield return response.Blocking($"{SELLING}");
        if (ids.Contains(Model.SelectedId)) Model.SoldSelectedItemCallback?.Invoke();
        SceneManager.Instance.PopScene();
    }
}
