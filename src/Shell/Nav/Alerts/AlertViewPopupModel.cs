namespace QV;

/// <summary>
/// A message box above everything else: errors, and questions before the first screen. Texts are in the player's
/// language. Button actions have to dismiss it.
/// </summary>
public sealed class AlertViewPopupModel : SceneModel
{
    public override Scene Scene => Scene.AlertViewPopup;
    public override string AnalyticsDetails => AlertViewAnalyticsDetails;

    public string? HeaderText { get; set; }
    public string? BodyText { get; set; }

    /// <summary>Added below the body while the popup is open, such as the address of a page that no browser could show.</summary>
    public string? Notice { get; set; }

    /// <summary>From right to left.</summary>
    public List<AlertViewButtonInfo> ButtonInfo { get; } = [];

    public AlertViewCheckBoxInfo? CheckBoxInfo { get; set; }

    /// <summary>
    /// Whether only its buttons close it. Otherwise a tap outside and the back key trigger the first button of the
    /// list.
    /// </summary>
    public bool DisableScrimTapDefaultActions { get; set; }

    /// <summary>Called when the popup starts to close.</summary>
    public Action<object?>? WillDismissCallback { get; set; }

    public object? WillDismissContext { get; set; }

    /// <summary>The name of the popup in analytics.</summary>
    public string AlertViewAnalyticsScreenName { get; set; } = nameof(Scene.AlertViewPopup);

    public string AlertViewAnalyticsDetails { get; set; } = "";

    /// <summary>Whether it reports an error. The decorative figure is hidden then.</summary>
    public bool ReportsError { get; set; }

    /// <summary>Whether a cheering figure looks over its edge instead of the usual one.</summary>
    public bool Greets { get; set; }

    public static AlertViewPopupModel OneChoice(string? headerText, string? bodyText, string? button1Text, Action<object?>? button1Action) =>
        new() { HeaderText = headerText, BodyText = bodyText, ButtonInfo = { new(button1Text, button1Action) } };

    public static AlertViewPopupModel OneChoiceWithCheckbox(
        string? headerText, string? bodyText, string? button1Text, Action<object?>? button1Action,
        string? checkBoxText, bool checkBoxTicked, Action<bool>? checkBoxCallback)
    {
        var model = OneChoice(headerText, bodyText, button1Text, button1Action);
        model.CheckBoxInfo = new(checkBoxText, checkBoxTicked, checkBoxCallback);
        return model;
    }

    public static AlertViewPopupModel TwoChoices(
        string? headerText, string? bodyText, string? button1Text, Action<object?>? button1Action,
        string? button2Text, Action<object?>? button2Action, bool dimButton1 = true, bool dimButton2 = false) =>
        new()
        {
            HeaderText = headerText,
            BodyText = bodyText,
            ButtonInfo = { new(button2Text, button2Action) { DimButton = dimButton2 }, new(button1Text, button1Action) { DimButton = dimButton1 } },
        };

    public static AlertViewPopupModel TwoChoices(
        string? headerText, string? bodyText, string? button1Text, Action<object?>? button1Action,
        string? button2Text, Action<object?>? button2Action, string? checkBoxText, bool checkBoxTicked, Action<bool>? checkBoxCallback)
    {
        var model = TwoChoices(headerText, bodyText, button1Text, button1Action, button2Text, button2Action);
        model.CheckBoxInfo = new(checkBoxText, checkBoxTicked, checkBoxCallback);
        return model;
    }

    public override void LogAnalyticsScreenView(string? screenNameSuffix = null) =>
        Analytics.Instance.ScreenView(AlertViewAnalyticsScreenName, AnalyticsDetails, "");
}
