using System.Collections;
using QV.Wire;
using Vantorial.Engine;
using Record = QV.Wire.Record;

namespace QV;

/// <summary>
/// The developers' page: categories of buttons that change the player, the server and the settings. All controls are created
/// at once; the page shows those of one category, or those that a search finds.
/// </summary>
public sealed class DebugScreenModalController : ModalController<DebugScreenModel>
{
    private const string RecentCategory = "RECENT DEBUG 👾";

    private readonly List<DebugControl> _controls = [];
    private readonly HashSet<string> _categories = [];

    [Set] public required QKScrollRect ScrollRect { get; init; }

    /// <summary>The parent of the list of categories.</summary>
    [Set] public required SceneObject CategoriesGroup { get; init; }

    /// <summary>The parent of the controls of all categories.</summary>
    [Set] public required SceneObject ButtonsGroup { get; init; }

    /// <summary>The name of the open category, or the result of a search without one.</summary>
    [Set] public required Label Headline { get; init; }

    [Set] public required InputField InputField { get; init; }
    [Set] public required DarkenButton SearchButton { get; init; }

    /// <summary>Returns from a category to the list, and closes the page there.</summary>
    [Set] public required DarkenButton CloseButton { get; init; }

    [Set] public required SceneObject CloseIcon { get; init; }
    [Set] public required SceneObject BackIcon { get; init; }

    public IReadOnlyList<DebugControl> Controls => _controls;

    private DebugHistory History => World.Service<DebugHistory>();

    public override string GetName() => nameof(DebugScreenModalController);

    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(_ => OnCloseButtonPressed());
        SearchButton.Setup(_ => OnSearchPressed());
        InputField.OnChanged.Add(_ => OnInputUpdated());
        InputField.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) OnSearchPressed();
        });
        AddCategoryButton(RecentCategory);
        foreach (var category in World.Service<DebugCategories>().Create()) category.Setup(this);
        foreach (var (category, text) in History.RecentButtons) AddRecentDebugButton(category, text);

        if (Model.FocusedCategory is { Length: > 0 } focused) OnCategoryButtonPressed(focused);
        else OnBackToCategoriesPressed();
        var confirmed = _controls.Find(control => control.Category == Model.FocusedCategory && control.ButtonText == Model.FocusedButton);
        if (Model.FocusedButton != "") confirmed?.Callback?.Invoke();
        Model.FocusedButton = "";
        yield break;
    }

    /// <summary>The back key does the same as the button at the top.</summary>
    public override void BackButtonCallback() => OnCloseButtonPressed();

    // --- Building the page

    internal void AddCategoryButton(string category)
    {
        if (_categories.Add(category)) Make("debug/category", category).Setup(_ => OnCategoryButtonPressed(category));
    }

    internal void AddCategoryActionButton(string text, Action callback) => Make("debug/action", text).Setup(_ => callback());

    internal void AddControl(DebugControl control) => _controls.Add(control);

    // --- Finding and pressing

    /// <param name="isRecorded">Whether the button appears among the recent ones.</param>
    internal void Press(DebugControl control, bool isRecorded)
    {
        if (control.ShowConfirmation)
        {
            // A search finds buttons of all categories.
            Model.FocusedCategory = control.Category;
            ShowConfirmationForButton(control.ButtonText);
            return;
        }
        if (isRecorded && !History.RecentButtons.Contains((control.Category, control.ButtonText)))
        {
            History.RecentButtons.Add((control.Category, control.ButtonText));
            AddRecentDebugButton(control.Category, control.ButtonText);
        }
        control.Callback!();
    }

    public void OnCategoryButtonPressed(string category)
    {
        Model.FocusedCategory = category;
        ShowControls(control => control.Category == category, category);
    }

    public void OnBackToCategoriesPressed()
    {
        Model.FocusedCategory = "";
        ShowList(isList: true);
    }

    public void OnCloseButtonPressed()
    {
        if (CategoriesGroup.Active) ModalManager.Instance.PopModal();
        else if (InputField.Text != "") InputField.Text = "";
        else OnBackToCategoriesPressed();
    }

    /// <summary>Shows the buttons of all categories whose text contains the words of the search.</summary>
    public void OnSearchPressed()
    {
        var words = InputField.Text.Trim();
        if (words == "") return;
        ShowControls(control => control.Category != RecentCategory && control.ButtonText.Contains(words, StringComparison.OrdinalIgnoreCase), "");
        if (!_controls.Exists(static control => control.Object.Active)) Headline.Text = "Nothing here.";
    }

    /// <summary>An empty field ends the search.</summary>
    public void OnInputUpdated()
    {
        if (string.IsNullOrWhiteSpace(InputField.Text)) OnBackToCategoriesPressed();
    }

    /// <summary>Asks before a dangerous button. The question destroys this page, and the button is pressed on the next one.</summary>
    public void ShowConfirmationForButton(string buttonText) => AlertViewModalModel.Ask(
        "ARE YOU SURE ?!",
        $"You pressed {buttonText} for Spec {ServerAddress.ChosenName}. Press OK if this is what you really wanted, otherwise CANCEL before you hurt someone.",
        LocalizedButtonStrings.CANCEL_UPPERCASE, LocalizedButtonStrings.OK_UPPERCASE).Then(SceneManager.Instance, isSure =>
        {
            if (isSure) Model.FocusedButton = buttonText;
        });

    /// <summary>Sends a request and waits for the response.</summary>
    /// <param name="button">Disabled until then.</param>
    /// <param name="forcePoll">Whether to fetch afterwards what is polled, such as guild wars.</param>
    public IEnumerator DebugRequestCR<T>(DarkenButton? button, IRequest<T> request, bool forcePoll = false) where T : Record, new()
    {
        if (button is not null) button.Disabled = true;
        var spinner = ChromeManager.Instance.RequestSpinner(0, "");
        try { yield return ThriftServer.Instance.Send(request); }
        finally
        {
            ChromeManager.Instance.SpinnerDone(spinner);
            if (button.IsAlive()) button.Disabled = false;
        }
        if (forcePoll) PollingManager.Instance.ForcePollAll();
    }

    /// <summary>Adds a copy of a button, if this page has it.</summary>
    private void AddRecentDebugButton(string category, string buttonText)
    {
        if (_controls.Find(control => control.Category == category && control.ButtonText == buttonText) is not { } original) return;
        var button = ButtonsGroup.Make("debug/button").Need<DarkenButton>();
        button.Rect.SetSize(Axis.Horizontal, original.Object.Rect.Width);
        button.Object.NeedBelow<Label>(inactiveToo: true).Text = buttonText;
        button.Setup(_ => original.Callback!());
        button.Object.Active = Model.FocusedCategory == RecentCategory;
        AddControl(original with { Category = RecentCategory, Object = button.Object });
    }

    private DarkenButton Make(string template, string text)
    {
        var button = CategoriesGroup.Make(template).Need<DarkenButton>();
        button.Object.NeedBelow<Label>(inactiveToo: true).Text = text;
        return button;
    }

    private void ShowControls(Predicate<DebugControl> isShown, string headline)
    {
        foreach (var control in _controls) control.Object.Active = isShown(control);
        Headline.Text = headline;
        ShowList(isList: false);
    }

    private void ShowList(bool isList)
    {
        (CategoriesGroup.Active, ButtonsGroup.Active, Headline.Object.Active) = (isList, !isList, !isList);
        (CloseIcon.Active, BackIcon.Active) = (isList, !isList);
        World.Layout.Rebuild(ScrollRect.Rect);
        ScrollRect.VerticalNormalizedPosition = 1;
    }
}
