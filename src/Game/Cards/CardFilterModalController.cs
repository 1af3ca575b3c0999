using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Has two panels: the filters, and the choices of one of them.</summary>
public sealed class CardFilterModalController : ScalingModalController<CardFilterModalModel>, ITableDataSource, IStaticLocalizer
{
    private const float SlideSeconds = 0.15f, SlideDistance = 24, RowHeight = 46, ToggleHeight = 40, SortHeight = 52, Frame = 152, MostHeight = 560;
    private const float PulseScale = 1.06f, PulseSeconds = 0.15f;

    private static readonly Color Found = Util.StringToColor("#ffc23c"), NothingFound = Util.StringToColor("#ff8a5c");

    public static readonly LocalizedString HERO_FOUND = LocalizedString.Create("HERO_FOUND", "1 hero found");
    public static readonly LocalizedString HEROES_FOUND_FORMAT = LocalizedString.Create("HEROES_FOUND_FORMAT", "{0:N0} heroes found");
    public static readonly LocalizedString RELIC_FOUND = LocalizedString.Create("RELIC_FOUND", "1 relic found");
    public static readonly LocalizedString RELICS_FOUND_FORMAT = LocalizedString.Create("RELICS_FOUND_FORMAT", "{0:N0} relics found");
    public static readonly LocalizedString GAMBIT_FOUND = LocalizedString.CreateString("1 gambit found");
    public static readonly LocalizedString GAMBITS_FOUND_FORMAT = LocalizedString.CreateString("{0:N0} gambits found");
    public static readonly LocalizedString SCROLL_FOUND = LocalizedString.Create("SCROLL_FOUND", "1 scroll found");
    public static readonly LocalizedString SCROLLS_FOUND_FORMAT = LocalizedString.Create("SCROLLS_FOUND_FORMAT", "{0:N0} scrolls found");
    public static readonly LocalizedString SKIN_FOUND = LocalizedString.Create("SKIN_FOUND", "1 skin found");
    public static readonly LocalizedString SKINS_FOUND_FORMAT = LocalizedString.Create("SKIN_FOUND_FORMAT", "{0:N0} skins found");

    private readonly Dictionary<CardFilterWidgetView, CardFilterType> _widgetToType = [];
    private ObjectPool _choices = null!;

    /// <summary>The filter whose choices are listed; null for the sort keys. The list can still glide while it gives way to the filters.</summary>
    private CardFilterType? _focused;

    private List<ICardFilter?> _offered = [];
    private bool _isChoosing;

    [Set] public required LayoutRect Body { get; init; }
    [Set] public required Label HeaderText { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    // The filters
    [Set] public required Group Filters { get; init; }
    [Set] public required LayoutRect FilterPanel { get; init; }
    [Set] public required CardFilterWidgetView SortItem { get; init; }
    [Set] public required DarkenButton SortButtonToggle { get; init; }
    [Set] public required Image SortButtonImage { get; init; }
    [Set] public required Label ResultsText { get; init; }
    [Set] public required DarkenButton ClearFiltersButton { get; init; }
    [Set] public required DarkenButton SetFiltersButton { get; init; }

    // The choices
    [Set] public required Group ListPanel { get; init; }
    [Set] public required TableRect TableRect { get; init; }
    [Set] public required SceneObject SearchBarParent { get; init; }
    [Set] public required InputField SearchBar { get; init; }
    [Set] public required DarkenButton SearchButton { get; init; }

    private CardFilterSpec Spec => Model.FilterSpec;

    private bool CanSearch => Model.ShowSearchBar && _focused?.FilterType == FilterType.GearEffects;

    protected override Transform ScaledPanel => Body;

    public override string GetName() => nameof(CardFilterModalController);

    public override SceneModel DebugSceneModel() =>
        new CardFilterModalModel { FilterSpec = CardFilterManager.NewHeroFilter(), Heading = CardFilterModalModel.SORT_HEROES };

    public override IEnumerator SetupLayout()
    {
        _choices = ObjectPool.Of("cards/filterChoice", TableRect.Object, 3);
        _choices.OptimizeForUi(3, Body);
        foreach (var type in Spec.FilterTypes)
        {
            var widget = FilterPanel.Object.Make("cards/filterRow").Need<CardFilterWidgetView>();
            _widgetToType[widget] = type;
            widget.Button.Setup(_ => ShowList(type));
        }
        Toggle(Spec.ShowUnavailableFilter, CardFilterType.Unavailable);
        Toggle(Spec.ShowSkinnableFilter, CardFilterType.Skinnable);
        Toggle(Spec.ShowSkinOwnedFilter, CardFilterType.Owned);
        Toggle(Spec.ShowSkinCraftableFilter, CardFilterType.Craftable);
        Toggle(Spec.ShowEvolvableFilter, CardFilterType.Evolvable);
        var toggles = FilterPanel.Object.Children.Count - _widgetToType.Count;
        Body.SetSize(Axis.Vertical, Math.Min(MostHeight, Frame + SortHeight + _widgetToType.Count * RowHeight + toggles * ToggleHeight));

        SortItem.Button.Setup(_ => ShowList(null));
        SortButtonToggle.Setup(_ => OnSortButtonTogglePressed());
        CloseButton.Setup(_ => GoBackOrPopModal());
        ClearFiltersButton.Setup(_ => OnClearFiltersPressed());
        SetFiltersButton.Setup(_ => OnSetFiltersPressed());
        SearchBar.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) OnSearchPressed();
        });
        SearchButton.Setup(_ => OnSearchPressed());
        TableRect.DataSource = this;
        TableRect.LineSpacing = 6;
        ShowMainPanel();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return base.AnimateControllerAppear(transition);
        var view = FilterPanel.Object.GetAbove<ScrollView>()!;
        view.Vertical = FilterPanel.Height > view.Rect.Height;
    }

    public override void OnScrimPressedCallback() => GoBackOrPopModal();

    /// <summary>Returns from the choices to the filters, or closes the window from there. Changes are discarded.</summary>
    public void GoBackOrPopModal()
    {
        if (_isChoosing) ShowMainPanel();
        else ModalManager.Instance.PopModal();
    }

    // --- The choices

    int ITableDataSource.NumberOfSections(TableRect tableRect) => 1;
    int ITableDataSource.NumberOfItems(TableRect tableRect, int section) => !_isChoosing ? 0 : _focused is null ? Spec.SortTypes.Count : _offered.Count;
    Vector2 ITableDataSource.SizeForItem(TableRect tableRect, int section, int index) => new(264, 40);
    void ITableDataSource.RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _choices.PoolObject(obj);

    SceneObject ITableDataSource.Item(TableRect tableRect, int section, int index)
    {
        var item = _choices.SpawnObject();
        var widget = item.Need<CardFilterWidgetView>();
        if (_focused is null) widget.Show(null, CardFilterSpec.LabelForSortType(Spec.SortTypes[index]), null, Spec.SelectedSortType == Spec.SortTypes[index]);
        else
        {
            var filter = _offered[index];
            var selected = Spec.SelectedItemForFilterType.GetValueOrDefault(_focused);
            widget.Show(null, filter?.Display ?? CardFilterType.NO_FILTER, filter?.IconAsset, Equals(filter, selected));
        }
        widget.Button.Setup(_ => OnListItemPressed(index));
        return item;
    }

    private void OnListItemPressed(int index)
    {
        if (_focused is null) Spec.SelectedSortType = Spec.SortTypes[index];
        else
        {
            Spec.Select(_focused, _offered[index]);
            Model.FilterChangedCallback?.Invoke(Spec);
        }
        ShowMainPanel();
    }

    private void OnSearchPressed()
    {
        if (!CanSearch) return;
        var text = SearchBar.Text.Trim();
        _offered = Spec.GetFilters(_focused!)
            .FindAll(filter => filter is null || $"{filter.Display}".Contains(text, StringComparison.CurrentCultureIgnoreCase));
        TableRect.ReloadDataAndUI();
    }

    /// <param name="type">Null for the sort keys.</param>
    private void ShowList(CardFilterType? type)
    {
        TransitionViews(toTable: true);
        (_focused, _offered) = (type, type is null ? [] : Spec.GetFilters(type));
        HeaderText.Text = type is null ? $"{CardFilterSpec.SORT_BY}" : $"{type.SelectText}";
        SearchBarParent.Active = CanSearch;
        SearchBar.Text = "";
        TableRect.Rect.OffsetMax = new(TableRect.Rect.OffsetMax.X, CanSearch ? -52 : 0);
        TableRect.ReloadDataAndUI();
        TableRect.ScrollTarget = 1;
    }

    // --- The filters

    private void ShowMainPanel()
    {
        TransitionViews(toTable: false);
        HeaderText.Text = $"{Model.Heading}";
        foreach (var (widget, type) in _widgetToType) widget.SetupForFilterType(type, Spec.SelectedItemForFilterType.GetValueOrDefault(type));
        SortItem.Show(CardFilterSpec.SORT_BY, CardFilterSpec.LabelForSortType(Spec.SelectedSortType), null, isSet: true);
        UpdateSortButtonImage();
        CalculateResultsText();
    }

    private void Toggle(bool isShown, CardFilterType type)
    {
        if (!isShown) return;
        var row = FilterPanel.Object.Make("cards/filterToggle");
        // The lines are between the toggles.
        row.Find("line")!.Active = FilterPanel.Object.Children.Count > _widgetToType.Count + 1;
        row.NeedBelow<Label>(inactiveToo: true).Text = $"{type.Label}";
        if (!Spec.SelectedItemForFilterType.ContainsKey(type)) Spec.Select(type, FilterBoolean.False);
        var checkbox = row.NeedBelow<ButtonCheckbox>(inactiveToo: true);
        checkbox.Setup(Spec.SelectedItemForFilterType[type] != FilterBoolean.False);
        row.Need<DarkenButton>().Setup(_ =>
        {
            Spec.Select(type, FilterBoolean.Of(checkbox.Toggle()));
            CalculateResultsText();
        });
    }

    private void OnSortButtonTogglePressed()
    {
        Spec.SortOrder = Spec.SortOrder == SortOrder.Ascending ? SortOrder.Descending : SortOrder.Ascending;
        UpdateSortButtonImage();
    }

    private void UpdateSortButtonImage() => SortButtonImage.Transform.LocalScale = new(1, Spec.SortOrder == SortOrder.Descending ? 1 : -1, 1);

    private void CalculateResultsText()
    {
        var (count, one, many) = Spec.Type switch
        {
            CardFilterSpec.CardType.Hero => (Spec.FilterHeroes().Count, HERO_FOUND, HEROES_FOUND_FORMAT),
            CardFilterSpec.CardType.Relic => (Spec.FilterRelics().Count, RELIC_FOUND, RELICS_FOUND_FORMAT),
            CardFilterSpec.CardType.Gambit => (Spec.FilterRelics().Count, GAMBIT_FOUND, GAMBITS_FOUND_FORMAT),
            CardFilterSpec.CardType.Scroll => (Spec.FilterScrolls().Count, SCROLL_FOUND, SCROLLS_FOUND_FORMAT),
            _ => (Spec.FilterSkins().Count, SKIN_FOUND, SKINS_FOUND_FORMAT),
        };
        var text = count == 1 ? $"{one}" : many.Format(count);
        if (text == ResultsText.Text) return;
        (ResultsText.Text, ResultsText.Color) = (text, count == 0 ? NothingFound : Found);
        ResultsText.Transform.CancelTweens();
        ResultsText.Transform.LocalScale = new(PulseScale);
        ResultsText.Transform.ScaleTo(1, PulseSeconds);
    }

    /// <summary>Replaces one panel with the other. They slide past each other.</summary>
    private void TransitionViews(bool toTable)
    {
        if (toTable == _isChoosing) return;
        _isChoosing = toTable;
        var (coming, leaving, side) = toTable ? (ListPanel, Filters, SlideDistance) : (Filters, ListPanel, -SlideDistance);
        coming.Object.Active = true;
        coming.Opacity = 0;
        Slide(coming, from: side, to: 0, opacity: 1);
        Slide(leaving, from: 0, to: -side, opacity: 0);
    }

    private static void Slide(Group panel, float from, float to, float opacity)
    {
        panel.CancelTweens();
        panel.Rect.CancelTweens();
        panel.BlocksTouches = opacity > 0;
        panel.FadeTo(opacity, SlideSeconds, then: () => panel.Object.Active = opacity > 0);
        var height = panel.Rect.AnchoredPosition.Y;
        panel.Rect.AnchoredPosition = new(from, height);
        panel.Rect.MoveTo(new Vector2(to, height), SlideSeconds);
    }

    private void OnClearFiltersPressed()
    {
        Spec.ResetToDefaults();
        OnSetFiltersPressed();
    }

    private void OnSetFiltersPressed()
    {
        Model.FilterUpdatedCallback?.Invoke(Spec);
        ModalManager.Instance.PopModal();
    }
}
