using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A dialog with one text field.</summary>
public sealed class SingleInputFieldModalController : ScalingModalController<InputFieldModalModel>
{
    [Set] public required SceneObject Popup { get; init; }
    [Set] public required Label HeaderText { get; init; }
    [Set] public required InputField Field { get; init; }
    [Set] public required Label Placeholder { get; init; }
    [Set] public required DarkenButton OkButton { get; init; }
    [Set] public required DarkenButton CancelButton { get; init; }

    protected override Transform ScaledPanel => Popup.Transform;

    public override SceneModel DebugSceneModel() =>
        new InputFieldModalModel { HeaderText = "SAMPLE", Placeholder = "Write something", CharacterLimit = 20, Accepted = static _ => { } };

    public override IEnumerator SetupLayout()
    {
        HeaderText.Text = Model.HeaderText;
        Placeholder.Text = Model.Placeholder;
        Field.Limit = Model.CharacterLimit;
        Field.Validator = Model.AllowEmoji ? TextInputFilter.ValidateInputAllowEmoji : TextInputFilter.ValidateInput;
        Field.OnChanged.Add(OnValueChanged);
        Field.Text = Model.DefaultText;
        OnValueChanged(Field.Text);
        Field.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) Accept();
            else if (why == EditEnd.Escape) BackButtonCallback();
        });
        CancelButton.Setup(_ => BackButtonCallback());
        OkButton.Setup(_ => Accept());
        yield break;
    }

    /// <summary>The player can type at once.</summary>
    public override void ControllerDidAppear() => Field.Edit();

    public override void BackButtonCallback()
    {
        ModalManager.Instance.PopModal();
        Model.CancelAction?.Invoke();
    }

    public override void OnScrimPressedCallback() => BackButtonCallback();

    /// <summary>Only lets the player confirm a text that is long enough and changes something.</summary>
    public void OnValueChanged(string text)
    {
        text = text.Trim();
        OkButton.Disabled = text == "" || text.Length < Model.MinimumCharacters || text == Model.DefaultText;
    }

    private void Accept()
    {
        if (OkButton.Disabled) return;
        var text = Field.Text.Trim();
        ModalManager.Instance.PopModal();
        Model.Accepted(text);
    }
}
