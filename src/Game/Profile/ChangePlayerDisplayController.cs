using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A dialog for the player's name. It suggests one to players who have none.</summary>
public sealed class ChangePlayerDisplayController : ModalController<ChangePlayerDisplayModel>
{
    /// <summary>In seconds.</summary>
    private const float AnimateDuration = 0.25f, SpinnerDelay = 2;

    /// <summary>The name of players who haven't chosen one.</summary>
    private const string NoName = " ";

    private static readonly LocalizedString CHANGE_PLAYER_DISPLAY_SET_NICKNAME = LocalizedString.Create("CHANGE_PLAYER_DISPLAY_SET_NICKNAME", "SET NICKNAME");
    private static readonly LocalizedString CHANGE_PLAYER_DISPLAY_CHANGE_NICKNAME = LocalizedString.Create("CHANGE_PLAYER_DISPLAY_CHANGE_NICKNAME",
        "CHANGE NICKNAME");
    private static readonly LocalizedString CHANGE_PLAYER_DISPLAY_KEEP_NICKNAME = LocalizedString.Create("CHANGE_PLAYER_DISPLAY_KEEP_NICKNAME",
        "KEEP NICKNAME");
    private static readonly LocalizedString CHANGE_PLAYER_DISPLAY_SETTING_NAME = LocalizedString.Create("CHANGE_PLAYER_DISPLAY_SETTING_NAME",
        "Setting Name...");

    private LocalizedString _alreadyTaken = null!;
    private float _initialAnchorY, _offscreenAnchorY;
    private bool _fetching;

    [Set] public required DarkenButton CloseButton { get; init; }
    [Set] public required DarkenButton ContinueButton { get; init; }
    [Set] public required Label ContinueButtonText { get; init; }
    [Set] public required DarkenButton SuggestButton { get; init; }
    [Set] public required SceneObject Popup { get; init; }
    [Set] public required InputField InputField { get; init; }
    [Set] public required Label InputEmpty { get; init; }
    [Set] public required Label InputFetching { get; init; }
    [Set] public required Label InputFinal { get; init; }

    /// <summary>Its text is a format for the maximum length.</summary>
    [Set] public required Label CharMaxText { get; init; }

    /// <summary>Its text is a format for the refused name.</summary>
    [Set] public required Label AlreadyTakenText { get; init; }

    private static string CurrentName => ProfileManager.Player.BasicInfo!.Display;

    public override string GetName() => nameof(ChangePlayerDisplayController);
    public override SceneModel DebugSceneModel() => new ChangePlayerDisplayModel();

    public override IEnumerator SetupLayout()
    {
        CloseButton.Setup(_ => Close());
        ContinueButton.Setup(_ => OnContinueButton());
        SuggestButton.Setup(_ => StartRoutine(RequestSuggestion()));
        _alreadyTaken = LocalizedString.CreateString(AlreadyTakenText.SceneText);
        AlreadyTakenText.Object.Active = false;
        InputField.Limit = ConfigManager.Data.Settings.PlayerDisplayMaxLength;
        InputField.Validator = TextInputFilter.ValidateInput;
        InputField.OnChanged.Add(_ => UpdateState());
        CharMaxText.Text = LocalizedString.CreateString(CharMaxText.SceneText).Format(InputField.Limit);
        if (CurrentName == NoName) yield return RequestSuggestion();
        else
        {
            InputField.Text = CurrentName;
            UpdateState();
        }
        yield return null;
        _initialAnchorY = Popup.Rect.AnchoredPosition.Y;
        _offscreenAnchorY = -(Object.Rect.Height + Popup.Rect.Height) / 2;
        Popup.Rect.AnchoredPosition = new(0, _offscreenAnchorY);
        Popup.Transform.LocalScale = new(1, 1, 1);
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return Popup.Rect.MoveTo(new(0, _initialAnchorY), AnimateDuration, Ease.BackOut, unscaled: true);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return Popup.Rect.MoveTo(new(0, _offscreenAnchorY), AnimateDuration, Ease.In, unscaled: true);
    }

    public override void OnScrimPressedCallback()
    {
        // The server's answer may be that the name is taken.
        if (CloseButton.Disabled) return;
        if (Model.ScrimTappedCallback is { } tapped) tapped();
        else base.OnScrimPressedCallback();
    }

    /// <summary>Shows what can be done with the text. Runs whenever it changes.</summary>
    public void UpdateState()
    {
        var name = InputField.Text.Trim();
        InputFetching.Object.Active = _fetching;
        InputEmpty.Object.Active = !_fetching && name == "";
        InputFinal.Object.Active = !_fetching && name != "";
        ContinueButton.Disabled = name == "";
        ContinueButtonText.Text =
            $"{(CurrentName == NoName ? CHANGE_PLAYER_DISPLAY_SET_NICKNAME
                : CurrentName == name ? CHANGE_PLAYER_DISPLAY_KEEP_NICKNAME
                : CHANGE_PLAYER_DISPLAY_CHANGE_NICKNAME)}";
    }

    protected override void OnCreated()
    {
        Popup.Transform.LocalScale = default;
        base.OnCreated();
    }

    private void OnContinueButton()
    {
        if (InputField.Text.Trim() == "") return;
        ChromeManager.Instance.SpinnerWaitForRoutine(StartRoutine(ChangeDisplay()), SpinnerDelay, $"{CHANGE_PLAYER_DISPLAY_SETTING_NAME}");
    }

    private IEnumerator RequestSuggestion()
    {
        _fetching = true;
        UpdateState();
        var response = ThriftServer.Instance.Send(new PlayerDisplaySuggestRequest());
        AlreadyTakenText.Object.Active = false;
        EnableButtons(false);
        while (!response.Done) yield return null;
        EnableButtons(true);
        if (response.Payload is { } answer) InputField.Text = answer.Suggestion ?? "";
        _fetching = false;
        UpdateState();
    }

    private IEnumerator ChangeDisplay()
    {
        var name = InputField.Text.Trim();
        if (name != CurrentName)
        {
            var response = ThriftServer.Instance.SendWithErrors(new PlayerDisplayChangeRequest(name));
            EnableButtons(false);
            while (!response.Done) yield return null;
            if (response.Error is not null)
            {
                AlreadyTakenText.Text = _alreadyTaken.Format(name);
                AlreadyTakenText.Object.Active = true;
                EnableButtons(true);
                UpdateState();
                yield break;
            }
        }
        Close();
    }

    private void Close()
    {
        Model.NameChangedCallback?.Invoke();
        ModalManager.Instance.PopModal();
    }

    private void EnableButtons(bool enabled)
    {
        CloseButton.Disabled = ContinueButton.Disabled = SuggestButton.Disabled = !enabled;
        InputField.Enabled = enabled;
    }
}
