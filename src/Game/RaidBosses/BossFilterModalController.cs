using System.Collections;
using QV.Config;
using Vantorial.Engine;
using SortType = QV.BossFilterHelper.SortType;

namespace QV;

/// <summary>Has two panels: the filters, and the choice of the order. Nothing is stored until the player applies it.</summary>
public sealed class BossFilterModalController : ScalingModalController<BossFilterModalModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        SORT_BY = LocalizedString.Create("SORT_BY", "Sort By"),
        SORT_BOSSES = LocalizedString.Create("SORT_BOSSES", "Sort Bosses");

    private SortType _selectedSortType;
    private bool _isDescending, _focusedOnSort;

    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required Label HeaderText { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required DarkenButton ClearFiltersButton { get; init; }
    [Set] public required DarkenButton SetFiltersButton { get; init; }

    [Set] public required SceneObject FilterPanel { get; init; }
    [Set] public required CardFilterWidgetView SortWidget { get; init; }
    [Set] public required DarkenButton AscendDescendButton { get; init; }
    [Set] public required Image ArrowImage { get; init; }
    [Set] public required DarkenButton EscapeButton { get; init; }
    [Set] public required ButtonCheckbox EscapeCheckbox { get; init; }
    [Set] public required DarkenButton FrenzyButton { get; init; }
    [Set] public required ButtonCheckbox FrenzyCheckbox { get; init; }

    /// <summary>In the order of the chests, from gold on.</summary>
    [Set] public required List<BossFilterChestCheckbox> ChestCheckboxes { get; init; }

    /// <summary>Contains the choices of the order.</summary>
    [Set] public required SceneObject SortPanel { get; init; }

    protected override Transform ScaledPanel => Popup;

    public override string GetName() => nameof(BossFilterModalController);

    public override SceneModel DebugSceneModel() => new BossFilterModalModel();

    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(_ => GoBackOrPopModal());
        ClearFiltersButton.Setup(_ => OnClearFiltersPressed());
        SetFiltersButton.Setup(_ => OnSetFiltersPressed());
        SortWidget.Button.Setup(_ => TransitionViews(toSort: true));
        AscendDescendButton.Setup(_ => ShowOrder(!_isDescending));
        EscapeButton.Setup(_ => EscapeCheckbox.Toggle());
        FrenzyButton.Setup(_ => FrenzyCheckbox.Toggle());
        SetupFilterComponents();
        foreach (var type in new[] { SortType.Default, SortType.MaxHealth, SortType.Participation, SortType.TimeRemaining })
            SortPanel.Make("cards/filterChoice").Need<CardFilterWidgetView>().Button.Setup(_ => OnListItemPressed(type));
        TransitionViews(toSort: false);
        yield break;
    }

    public override void OnScrimPressedCallback() => GoBackOrPopModal();

    /// <summary>Returns from the order to the filters, or closes the window from there. Changes are discarded.</summary>
    public void GoBackOrPopModal()
    {
        if (_focusedOnSort) TransitionViews(toSort: false);
        else ModalManager.Instance.PopModal();
    }

    private void SetupFilterComponents()
    {
        _selectedSortType = BossFilterHelper.GetSortType();
        ShowOrder(BossFilterHelper.IsSortDescending());
        EscapeCheckbox.Setup(BossFilterHelper.IsEscapeFilterOn());
        FrenzyCheckbox.Setup(BossFilterHelper.IsFrenziedFilterOn());
        foreach (var (index, box) in ChestCheckboxes.Index())
        {
            var type = BossFilterHelper.RewardFilterType.Gold + index;
            box.Setup(type, BossFilterHelper.IsRewardFilterOn(type));
        }
    }

    private void ShowOrder(bool isDescending)
    {
        _isDescending = isDescending;
        ArrowImage.Transform.LocalScale = new(1, isDescending ? 1 : -1, 1);
    }

    private void OnListItemPressed(SortType sortType)
    {
        _selectedSortType = sortType;
        TransitionViews(toSort: false);
    }

    private void TransitionViews(bool toSort)
    {
        (_focusedOnSort, SortPanel.Active, FilterPanel.Active) = (toSort, toSort, !toSort);
        HeaderText.Text = $"{(toSort ? SORT_BY : SORT_BOSSES)}";
        SortWidget.Show($"{SORT_BY}", BossFilterHelper.GetSortTypeString(_selectedSortType), null, isSet: true);
        foreach (var (index, row) in SortPanel.Children.Index())
            row.Need<CardFilterWidgetView>().Show(null, BossFilterHelper.GetSortTypeString((SortType)index), null,
                BossFilterHelper.GetSortTypeString((SortType)index) == BossFilterHelper.GetSortTypeString(_selectedSortType));
    }

    private void OnSetFiltersPressed()
    {
        BossFilterHelper.SetEscapeFilter(EscapeCheckbox.IsChecked);
        BossFilterHelper.SetSortType(_selectedSortType);
        BossFilterHelper.SetSortDescending(_isDescending);
        BossFilterHelper.SetFrenzyFilter(FrenzyCheckbox.IsChecked);
        foreach (var box in ChestCheckboxes) BossFilterHelper.SetRewardFilter(box.RewardType, box.IsFilterChecked());
        Leave();
    }

    private void OnClearFiltersPressed()
    {
        BossFilterHelper.ResetAllFiltersToDefault();
        Leave();
    }

    private void Leave()
    {
        Model.OnNewFiltersSet?.Invoke();
        ModalManager.Instance.PopModal();
    }
}
