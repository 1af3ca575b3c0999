using System.Collections;
using QV.Config;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV;

/// <summary>The content of dialogs in which the player writes a message that belongs to a guild. <see cref="Write"/> shows one.</summary>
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

    private string _defaultText = "";
    private bool _sendDefaultTextIfBlank;

    [Set] public required LimitedTextField Message { get; init; }
    [Set] public required DarkenButton ConfirmButton { get; init; }
    [Set] public required Label ConfirmText { get; init; }

    /// <summary>An explanation above the field. Hidden while it is empty.</summary>
    [Set] public required Label LabelText { get; init; }

    /// <summary>Called with the message when the player confirms, which closes the dialog.</summary>
    public Action<string>? MessageInputtedCallback { get; set; }

    /// <summary>Precedes what the player has written.</summary>
    public string PrefixString { get; set; } = "";

    /// <summary>Whether the prefix also precedes an empty message.</summary>
    public bool PrependPrefixIfBlank { get; set; }

    /// <summary>Asks for a message, and sends it. If the server refuses it, the dialog opens again with what the player has written.</summary>
    /// <param name="analyticsName">The name of the dialog in analytics.</param>
    /// <param name="send">Gets the message, and what to call if it is refused. With an error, only refused words open the dialog again.</param>
    public static IEnumerator Write(
        string analyticsName, string title, Action<InputGuildCustomMessage> setup, Func<string, Action<Error?>, IEnumerator> send)
    {
        for (string? draft = null; ;)
        {
            var (input, isRefused) = ((InputGuildCustomMessage?)null, false);
            var message = new ModalAnswer<string>(answer => new GenericPrefabModel(analyticsName)
            {
                TitleText = title, Prefab = Prefab, TopPaddingHeight = 0, ConfigureCB = (content, _) =>
                {
                    input = content.Need<InputGuildCustomMessage>();
                    setup(input);
                    input.MessageInputtedCallback = answer;
                    if (draft is not null) input.Message.Field.Text = draft;
                },
            }.OpenByButton());
            yield return message;
            if (!message.IsGiven) yield break;
            draft = input!.Message.Value;
            yield return send(message.Value!, error => isRefused = error is null or { ErrorReason: ErrorReason.PlayerDisplay_ProfanityFilter });
            if (!isRefused) yield break;
        }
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
        if (!Message.Check(checkMin: true)) return;
        var written = Message.Value;
        var text = written == "" && _sendDefaultTextIfBlank ? _defaultText : written;
        // The dialog from which the player has come closes, too.
        ModalManager.Instance.ClearAllDismissibleModals();
        MessageInputtedCallback?.Invoke(written != "" || PrependPrefixIfBlank ? PrefixString + text : text);
    }
}
