using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed class AlertViewPopupController : PopupController<AlertViewPopupModel>
{
    [Set] public required AlertView AlertView { get; init; }

    /// <summary>The label with the margins around it.</summary>
    [Set] public required DarkenButton CheckboxButton { get; init; }

    [Set] public required ButtonCheckbox Checkbox { get; init; }
    [Set] public required Label CheckboxText { get; init; }

    public override SceneModel DebugSceneModel() => AlertViewPopupModel.TwoChoices(
        "SAMPLE", "The question of this message box.", "CANCEL", static _ => PopupManager.Instance.PopPopup(), "OK",
        static _ => PopupManager.Instance.PopPopup());

    public override IEnumerator SetupLayout()
    {
        RefreshTextsFromModel();
        AlertView.SetButtons(Model.ButtonInfo);
        CheckboxButton.Object.Active = Model.CheckBoxInfo is not null;
        if (Model.CheckBoxInfo is { } box)
        {
            CheckboxText.Text = box.Text ?? "";
            Checkbox.Setup(box.Ticked);
            CheckboxButton.Setup(OnCheckboxPressed);
        }
        if (Model.ReportsError && AlertView.PeekingFigure.IsAlive()) AlertView.PeekingFigure.Hide();
        else if (Model.Greets && AlertView.PeekingFigure.IsAlive()) AlertView.PeekingFigure.Greet();
        AlertView.Arrange();
        yield break;
    }

    public void RefreshTextsFromModel() => AlertView.SetTexts(
        Model.HeaderText, Model.Notice is null ? Model.BodyText : $"{Model.BodyText}\n\n{Model.Notice}");

    public override IEnumerator AnimateControllerAppear(Transition transition) => AlertView.Appear();

    public override IEnumerator ControllerWillDisappear()
    {
        Model.WillDismissCallback?.Invoke(Model.WillDismissContext);
        yield break;
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition) => AlertView.Disappear();
    public override void EnterKeyCallback() => AlertView.PressMainButton();

    public override void OnScrimPressedCallback()
    {
        if (Model.DisableScrimTapDefaultActions) return;
        if (Model.ButtonInfo is [{ OnClickAction: { } action }, ..]) action(null);
        else PopupManager.Instance.PopPopup();
    }

    private void OnCheckboxPressed(object? _)
    {
        var ticked = Checkbox.Toggle();
        Model.CheckBoxInfo?.OnClickAction?.Invoke(ticked);
    }
}
