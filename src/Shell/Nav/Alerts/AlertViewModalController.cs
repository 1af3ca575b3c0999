using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed class AlertViewModalController : ModalController<AlertViewModalModel>
{
    [Set] public required AlertView AlertView { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    public override SceneModel DebugSceneModel() => AlertViewModalModel.TwoChoices(
        "SAMPLE", "The question of this message box.", "CANCEL", static _ => ModalManager.Instance.PopModal(), "OK",
        static _ => ModalManager.Instance.PopModal());

    public override IEnumerator SetupLayout()
    {
        AlertView.SetTexts(Model.HeaderText, Model.BodyText);
        AlertView.SetButtons(Model.ButtonInfo, Model.StretchSingleButton);
        if (Model.Greets && AlertView.PeekingFigure.IsAlive()) AlertView.PeekingFigure.Greet();
        AlertView.Arrange();
        CloseButton.Object.Active = Model.ShowCloseButton;
        CloseButton.Setup(_ => OnScrimPressedCallback());
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition) => AlertView.Appear();
    public override IEnumerator AnimateControllerDisappear(Transition transition) => AlertView.Disappear();
    public override void EnterKeyCallback() => AlertView.PressMainButton();

    /// <summary>The close button and the back key call it too.</summary>
    public override void OnScrimPressedCallback()
    {
        if (Model.CloseButtonCallback is { } callback) callback(null);
        else ModalManager.Instance.PopModal();
    }
}
