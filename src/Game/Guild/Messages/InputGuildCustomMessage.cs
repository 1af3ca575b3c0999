using QV.Config;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV;

/// <summary>The content of dialogs in which the player writes a message that belongs to a guild. <see cref="Open"/> shows one.</summary>
public sealed class InputGuildCustomMessage : Component, IStaticLocalizer
{
    public static readonly LocalizedString
        DEFAULT_GUILD_APPLICANT_ACCEPT_TITLE = LocalizedString.Create("DEFAULT_GUILD_APPLICANT_ACCEPT_TITLE", "Accept Application"),
        DEFAULT_GUILD_APPLICANT_REJECT_TITLE = LocalizedString.Create("DEFAULT_GUILD_APPLICANT_REJECT_TITLE", "Reject Application"),
        DEFAULT_GUILD_INVITE_ACCEPT_TITLE = LocalizedString.Create("DEFAULT_GUILD_INVITE_ACCEPT_TITLE", "Accept Invite"),
        DEFAULT_GUILD_INVITE_REJECT_TITLE = LocalizedString.Create("DEFAULT_GUILD_INVITE_REJECT_TITLE", "Reject Invite"),
        DEFAULT_GUILD_APPLY_TITLE_FORMAT = LocalizedString.Create("DEFAULT_GUILD_APPLY_TITLE_FORMAT", "Apply to {0}"),
        DEFAULT_GUILD_INVITE_ACCEPT_PREFIX = ServerTexts.InvitationAccepted,
        DEFAULT_GUILD_INVITE_REJECT_PREFIX = ServerTexts.InvitationDeclined,
        DEFAULT_GUILD_CUSTOM_MESSAGE_PLACEHOLDER = LocalizedString.Create("DEFAULT_GUILD_CUSTOM_MESSAGE_PLACEHOLDER", "Tap to write custom message"),
        ACCEPT = LocalizedString.Create("ACCEPT", "Accept"),
        REJECT = LocalizedString.Create("REJECT", "Reject"),
        APPLY = LocalizedString.Create("APPLY", "Apply"),
        INVITE = LocalizedString.Create("INVITE", "Invite"),
        DECLINE = LocalizedString.Create("DECLINE", "Decline"),
        JOIN = LocalizedString.Create("JOIN", "Join");

    private const string Prefab = "guilds/customMessage";

    private string _defaultText = "", _written = "";
    private bool _sendDefaultTextIfBlank;

    /// <summary>The screen that opened the dialog, and sends the message.</summary>
    private ISceneController? _screen;

    /// <summary>Opens the dialog again with a text.</summary>
    private Action<string>? _openAgain;

    [Set] public required LimitedTextField Message { get; init; }
    [Set] public required DarkenButton ConfirmButton { get; init; }
    [Set] public required Label ConfirmText { get; init; }

    /// <summary>An explanation above the field. Hidden while it is empty.</summary>
    [Set] public required Label LabelText { get; init; }

    /// <summary>
    /// Called with the message when the player confirms. It has to close the dialog, and to call <see cref="Refused"/> if the
    /// server refuses the message after that.
    /// </summary>
    public Action<string>? MessageInputtedCallback { get; set; }

    /// <summary>Precedes what the player has written.</summary>
    public string PrefixString { get; set; } = "";

    /// <summary>Whether the prefix also precedes an empty message.</summary>
    public bool PrependPrefixIfBlank { get; set; }

    /// <summary>Opens a dialog for a message.</summary>
    /// <param name="analyticsName">The name of the dialog in analytics.</param>
    public static void Open(string analyticsName, string title, Action<InputGuildCustomMessage> setup) => Open(analyticsName, title, setup, draft: null);

    private static void Open(string analyticsName, string title, Action<InputGuildCustomMessage> setup, string? draft)
    {
        var screen = SceneManager.Instance.SceneController;
        new GenericPrefabModel(analyticsName)
        {
            TitleText = title, Prefab = Prefab, TopPaddingHeight = 0, ConfigureCB = (content, _) =>
            {
                var input = content.Need<InputGuildCustomMessage>();
                (input._screen, input._openAgain) = (screen, text => Open(analyticsName, title, setup, text));
                setup(input);
                if (draft is not null) input.Message.Field.Text = draft;
            },
        }.OpenByButton();
    }

    /// <param name="defaultText">The initial text.</param>
    /// <param name="sendDefaultTextIfBlank">Whether the initial text is sent if the player removes it.</param>
    /// <param name="allowsEmoji">Only texts for the own guild may contain emoji.</param>
    public void Setup(string buttonText, string placeholder, string? defaultText, bool sendDefaultTextIfBlank, int minLength, int maxLength,
        bool allowsEmoji = false)
    {
        (_defaultText, _sendDefaultTextIfBlank) = (defaultText ?? "", sendDefaultTextIfBlank);
        Message.Setup(_defaultText, minLength, maxLength, allowsEmoji ? TextInputFilter.ValidateInputAllowEmoji : TextInputFilter.ValidateInput);
        if (Message.Field.Placeholder.IsAlive()) Message.Field.Placeholder.Text = placeholder;
        ConfirmText.Text = buttonText;
        ConfirmButton.Setup(_ => OnConfirmButtonPressed());
        LabelText.Object.Active = false;
    }

    public void ShowLabel(string text)
    {
        LabelText.Text = text;
        LabelText.Object.Active = true;
    }

    /// <summary>Opens the closed dialog again, with what the player has written.</summary>
    public void Refused()
    {
        if (SceneManager.Instance.SceneController == _screen) _openAgain!(_written);
    }

    /// <summary>Opens the closed dialog again if the server has refused the words in it.</summary>
    public void Refused(Error error)
    {
        if (error.ErrorReason == ErrorReason.PlayerDisplay_ProfanityFilter) Refused();
    }

    private void OnConfirmButtonPressed()
    {
        // Another screen may have opened below the dialog.
        if (SceneManager.Instance.SceneController != _screen)
        {
            ModalManager.Instance.PopModal();
            return;
        }
        if (!Message.Check(checkMin: true) || MessageInputtedCallback is not { } callback) return;
        _written = Message.Value;
        var text = _written == "" && _sendDefaultTextIfBlank ? _defaultText : _written;
        callback(_written != "" || PrependPrefixIfBlank ? PrefixString + text : text);
    }
}
