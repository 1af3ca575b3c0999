using QV.Config;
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
        DEFAULT_GUILD_INVITE_ACCEPT_PREFIX = LocalizedString.Create("DEFAULT_GUILD_INVITE_ACCEPT_PREFIX", "{0} accepted your invitation to {1}\n\n"),
        DEFAULT_GUILD_INVITE_REJECT_PREFIX = LocalizedString.Create("DEFAULT_GUILD_INVITE_REJECT_PREFIX", "{0} rejected your invitation to {1}\n\n"),
        DEFAULT_GUILD_CUSTOM_MESSAGE_PLACEHOLDER = LocalizedString.Create("DEFAULT_GUILD_CUSTOM_MESSAGE_PLACEHOLDER", "Tap to write custom message"),
        ACCEPT = LocalizedString.Create("ACCEPT", "Accept"),
        REJECT = LocalizedString.Create("REJECT", "Reject"),
        APPLY = LocalizedString.Create("APPLY", "Apply"),
        INVITE = LocalizedString.Create("INVITE", "Invite"),
        DECLINE = LocalizedString.Create("DECLINE", "Decline"),
        JOIN = LocalizedString.Create("JOIN", "Join");

    private const string Prefab = "guilds/customMessage";

    private string _defaultText = "";
    private bool _sendDefaultTextIfBlank;

    /// <summary>The screen that opened the dialog, and sends the message.</summary>
    private ISceneController? _screen;

    [Set] public required LimitedTextField Message { get; init; }
    [Set] public required DarkenButton ConfirmButton { get; init; }
    [Set] public required Label ConfirmText { get; init; }

    /// <summary>An explanation above the field. Hidden while it is empty.</summary>
    [Set] public required Label LabelText { get; init; }

    /// <summary>Called with the message when the player confirms. It has to close the dialog.</summary>
    public Action<string>? MessageInputtedCallback { get; set; }

    /// <summary>Precedes what the player has written.</summary>
    public string PrefixString { get; set; } = "";

    /// <summary>Whether the prefix also precedes an empty message.</summary>
    public bool PrependPrefixIfBlank { get; set; }

    /// <summary>Opens a dialog for a message.</summary>
    /// <param name="analyticsName">The name of the dialog in analytics.</param>
    public static void Open(string analyticsName, string title, Action<InputGuildCustomMessage> setup)
    {
        var screen = SceneManager.Instance.SceneController;
        new GenericPrefabModel(analyticsName)
        {
            TitleText = title, Prefab = Prefab, TopPaddingHeight = 0, ConfigureCB = (content, _) =>
            {
                var input = content.Need<InputGuildCustomMessage>();
                input._screen = screen;
                setup(input);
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

    private void OnConfirmButtonPressed()
    {
        // Another screen may have opened below the dialog.
        if (SceneManager.Instance.SceneController != _screen)
        {
            ModalManager.Instance.PopModal();
            return;
        }
        if (!Message.Check(checkMin: true) || MessageInputtedCallback is not { } callback) return;
        var written = Message.Value;
        var text = written == "" && _sendDefaultTextIfBlank ? _defaultText : written;
        callback(written != "" || PrependPrefixIfBlank ? PrefixString + text : text);
    }
}
