namespace QV;

/// <summary>
/// A message box above everything: errors, and questions that come before any screen. Its texts are in the player's
/// language, its buttons dismiss it themselves.
/// </summary>
public sealed class AlertViewPopupModel : SceneModel
{
    public override Scene Scene => Scene.AlertViewPopup;
    public override string AnalyticsDetails => AlertViewAnalyticsDetails;

    public string? HeaderText { get; set; }
    public string? BodyText { get; set; }

    /// <summary>From the right to the left.</summary>
    public List<AlertViewButtonInfo> ButtonInfo { get; } = [];

    public AlertViewCheckBoxInfo? CheckBoxInfo { get; set; }

    /// <summary>Only its buttons close it. Otherwise a press beside it, and the back key, stand for the first button of the list.</summary>
    public bool DisableScrimTapDefaultActions { get; set; }

    /// <summary>Called when it starts to go away.</summary>
    public Action<object?>? WillDismissCallback { get; set; }

    public object? WillDismissContext { get; set; }

    /// <summary>Under this name it is counted.</summary>
    public string AlertViewAnalyticsScreenName { get; set; } = nameof(Scene.AlertViewPopup);

    public string AlertViewAnalyticsDetails { get; set; } = "";

    /// <summary>Nobody looks over the edge of bad news.</summary>
    public bool IsTrouble { get; set; }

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
