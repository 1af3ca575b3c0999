using System.Collections;
using System.Globalization;
using QV.Wire;
using Vantorial.Engine;
using Record = QV.Wire.Record;

namespace QV;

/// <summary>
/// A category of the developers' page. Derive a class in the feature's folder: it is found automatically, and created each time
/// the page is built.
/// </summary>
public abstract class DebugCategory
{
    private const float FullWidth = 304, Gap = 4;

    /// <summary>The room for a text on a button of half the width, and what an icon takes of it.</summary>
    private const float TextWidth = 136, IconWidth = 24;

    private string _category = "";

    public abstract DebugCategoryOrder Order { get; }

    protected DebugScreenModalController Screen { get; private set; } = null!;

    public void Setup(DebugScreenModalController screen)
    {
        Screen = screen;
        SetupLayout();
    }

    /// <summary>Adds the category and its controls.</summary>
    protected abstract void SetupLayout();

    /// <summary>Adds a category, unless there is one of that name. The next controls belong to it.</summary>
    protected void AddCategoryButton(string category)
    {
        _category = category;
        Screen.AddCategoryButton(category);
    }

    /// <summary>Adds an entry to the list of categories that does something at once.</summary>
    protected void AddCategoryActionButton(string text, Action callback) => Screen.AddCategoryActionButton(text, callback);

    protected void AddButton(string text, Action<DarkenButton> callback, bool showConfirmation = false)
    {
        var button = Make(showConfirmation ? "debug/dangerousButton" : "debug/button", text);
        var label = button.Object.NeedBelow<Label>(inactiveToo: true);
        // A text that is too long even in the smallest letters gets a row of its own.
        if (label.GetPreferredSize().X * label.SmallestSize / label.FontSize > (showConfirmation ? TextWidth - IconWidth : TextWidth))
            button.Rect.SetSize(Axis.Horizontal, FullWidth);
        Setup(button, text, () => callback(button), showConfirmation, isRecorded: !showConfirmation);
    }

    protected void AddButton(string text, Action callback, bool showConfirmation = false) => AddButton(text, _ => callback(), showConfirmation);

    /// <summary>Adds a button that starts a routine, which ends when the page closes.</summary>
    protected void AddButton(string text, Func<IEnumerator> steps, bool showConfirmation = false) =>
        AddButton(text, _ => Screen.StartRoutine(steps()), showConfirmation);

    /// <summary>Adds a button that sends a request.</summary>
    protected void AddButton<T>(string text, Func<IRequest<T>> request, bool showConfirmation = false) where T : Record, new() =>
        AddButton(text, button => Screen.StartRoutine(Screen.DebugRequestCR(button, request())), showConfirmation);

    /// <summary>Adds buttons that share a line.</summary>
    protected void AddButtonsRow(params IReadOnlyList<(string Text, Action Callback)> buttons)
    {
        foreach (var (text, callback) in buttons)
        {
            var button = Make("debug/button", text);
            button.Rect.SetSize(Axis.Horizontal, (FullWidth - Gap * (buttons.Count - 1)) / buttons.Count);
            Setup(button, text, callback);
        }
    }

    /// <param name="toggleCallback">Called with the new state.</param>
    protected void AddToggleButton(string text, bool toggleValue, Action<bool> toggleCallback)
    {
        var row = Make("debug/checkbox", text);
        var box = row.Object.NeedBelow<ButtonCheckbox>(inactiveToo: true);
        box.Setup(toggleValue);
        Setup(row, text, () => toggleCallback(box.Toggle()));
    }

    /// <summary>Adds a check box for a stored setting, which is 1 or 0.</summary>
    protected void AddIntegerPreferenceToggleButton(string text, string preferenceKey, int defaultValue = 0, Action<bool>? toggleCallback = null)
    {
        var settings = Screen.World.Service<StoredSettings>();
        AddToggleButton(text, settings.GetInt(preferenceKey, defaultValue) != 0, isOn =>
        {
            settings.Set(preferenceKey, isOn ? 1 : 0);
            settings.Save();
            toggleCallback?.Invoke(isOn);
        });
    }

    /// <summary>Adds a field for an amount, with a button. It does nothing while the amount is 0.</summary>
    protected void AddInputFieldAndButton(string text, string initialValue, Action<int> callback)
    {
        var button = Make("debug/amount", text);
        var field = button.Object.Parent!.NeedBelow<InputField>(inactiveToo: true);
        field.Placeholder!.Text = "Amount...";
        field.Text = initialValue;
        Setup(button, text, () =>
        {
            if (GetNumberFromInputFieldAndButton(field) is not 0 and var amount) callback(amount);
        });
    }

    /// <returns>The label, whose text can change later.</returns>
    protected Label AddLabel(string text)
    {
        var label = Screen.ButtonsGroup.Make("debug/label").Need<Label>();
        label.Text = text;
        Screen.AddControl(new(_category, "", label.Object));
        return label;
    }

    /// <param name="valueDidChangeCallback">Called with the chosen option.</param>
    protected void AddDropDownSelect(List<string> options, int initialIndex, Action<string> valueDidChangeCallback)
    {
        var dropdown = MakeDropdown("debug/dropdown", options, out _);
        dropdown.Value = initialIndex;
        dropdown.OnChanged.Add(index => valueDidChangeCallback(options[index]));
    }

    /// <summary>Adds a list with a button.</summary>
    /// <param name="callback">Called with the selected option.</param>
    protected void AddDropDownButton(string text, List<string> options, Action<string> callback)
    {
        var dropdown = MakeDropdown("debug/dropdownButton", options, out var row);
        SetupPart(row, "go", text, () => Use(dropdown, callback));
    }

    /// <summary>Adds a list between two buttons, which select its neighbours.</summary>
    /// <param name="callback">Called with the option that was selected.</param>
    protected void AddDropdownPrevNext(List<string> options, Action<string> callback, string prevLabel = "< Prev", string nextLabel = "Next >")
    {
        var dropdown = MakeDropdown("debug/dropdownPrevNext", options, out var row);
        dropdown.OnChanged.Add(_ => Use(dropdown, callback));
        SetupPart(row, "previous", prevLabel, () => Step(-1));
        SetupPart(row, "next", nextLabel, () => Step(1));

        void Step(int by)
        {
            if (dropdown.Value + by is >= 0 and var index && index < options.Count) dropdown.Choose(index);
        }
    }

    /// <summary>Adds a list, a field that selects the matching option as the developer types, and a button.</summary>
    /// <param name="callback">Called with the selected option.</param>
    protected void AddDebugDropdownInputField(List<string> options, string placeholder, Action<string> callback)
    {
        var dropdown = MakeDropdown("debug/dropdownField", options, out var row);
        var field = row.NeedBelow<InputField>(inactiveToo: true);
        field.Placeholder!.Text = placeholder;
        field.OnChanged.Add(dropdown.SelectMatching);
        SetupPart(row, "go", "Go", () =>
        {
            field.Text = "";
            Use(dropdown, callback);
        });
    }

    /// <summary>Sends a request from another control than a plain button.</summary>
    protected void Send<T>(IRequest<T> request) where T : Record, new() => Screen.StartRoutine(Screen.DebugRequestCR(null, request));

    /// <summary>Opens a screen in place of the page.</summary>
    protected static void Leave(SceneModel screen)
    {
        SceneManager.Instance.PushScene(screen);
        ModalManager.Instance.PopModal();
    }

    /// <summary>Removes everything but digits and signs from the field, and returns its number. 0 if it isn't one.</summary>
    internal static int GetNumberFromInputFieldAndButton(InputField field)
    {
        field.Text = string.Concat(field.Text.Where(static letter => char.IsAsciiDigit(letter) || letter == '-'));
        return int.TryParse(field.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    private static void Use(Dropdown dropdown, Action<string> callback)
    {
        if (dropdown.Options.Count > 0) callback(dropdown.Text);
    }

    private Dropdown MakeDropdown(string template, List<string> options, out SceneObject row)
    {
        row = Screen.ButtonsGroup.Make(template);
        Screen.AddControl(new(_category, "", row));
        var dropdown = row.NeedBelow<Dropdown>(inactiveToo: true);
        dropdown.Options = options;
        return dropdown;
    }

    private static void SetupPart(SceneObject row, string name, string text, Action callback)
    {
        var button = row.Find(name)!.Need<DarkenButton>();
        button.Object.NeedBelow<Label>(inactiveToo: true).Text = text;
        button.Setup(_ => callback());
    }

    private DarkenButton Make(string template, string text)
    {
        var button = Screen.ButtonsGroup.Make(template).NeedBelow<DarkenButton>(inactiveToo: true);
        button.Object.NeedBelow<Label>(inactiveToo: true).Text = text;
        return button;
    }

    private void Setup(DarkenButton button, string text, Action callback, bool showConfirmation = false, bool isRecorded = false)
    {
        var whole = button.Object;
        while (whole.Parent != Screen.ButtonsGroup) whole = whole.Parent!;
        var control = new DebugControl(_category, text, whole, callback, showConfirmation);
        Screen.AddControl(control);
        button.Setup(_ => Screen.Press(control, isRecorded));
    }
}
