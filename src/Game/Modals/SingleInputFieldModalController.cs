using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A dialog with one text field.</summary>
public sealed class SingleInputFieldModalController : ModalController<InputFieldModalModel>
{
    private const float Seconds = 0.2f;

    [Set] public required SceneObject Popup { get; init; }
    [Set] public required Label HeaderText { get; init; }
    [Set] public required InputField Field { get; init; }
    [Set] public required Label Placeholder { get; init; }
    [Set] public required DarkenButton OkButton { get; init; }
    [Set] public required DarkenButton CancelButton { get; init; }

    public override SceneModel DebugSceneModel() => new InputFieldModalModel { HeaderText = "SAMPLE", Placeholder = "Write something", CharacterLimit = 20, Accepted = static _ => { } };

    public override IEnumerator SetupLayout()
    {
        HeaderText.Text = Model!.HeaderText;
        Placeholder.Text = Model.Placeholder;
        Field.Limit = Model.CharacterLimit;
        Field.Text = Model.DefaultText;
        CancelButton.Setup(_ => BackButtonCallback());
        OkButton.Setup(_ =>
        {
            var text = Field.Text.Trim();
            ModalManager.Instance.PopModal();
            Model.Accepted(text);
        });
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Popup.Transform.LocalScale = default;
        yield return Popup.Transform.ScaleTo(1, Seconds, Ease.BackOut, unscaled: true);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return Popup.Transform.ScaleTo(0, Seconds, Ease.In, unscaled: true);
    }

    public override void BackButtonCallback() => ModalManager.Instance.PopModal();
}
