using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol.Guild;
using Vantorial.Engine;

namespace QV;

// Writing and sending messages.
public sealed partial class GuildChatSceneController
{
    /// <summary>The number of messages that wait for their response.</summary>
    private int _sending;

    [Set] public required InputField MessageField { get; init; }

    /// <summary>Starts writing, or sends what is written.</summary>
    [Set] public required DarkenButton ChatButton { get; init; }

    // The icons of the chat button.
    [Set] public required SceneObject WriteIcon { get; init; }
    [Set] public required SceneObject SendIcon { get; init; }

    /// <summary>The number of characters that still fit.</summary>
    [Set] public required Label CharactersLeft { get; init; }

    private static int MaxLength => Data.GuildSettings.MaxChatMessageLength;

    private void SetupInput()
    {
        MessageField.Limit = MaxLength;
        MessageField.Validator = TextInputFilter.ValidateInputAllowEmoji;
        MessageField.OnChanged.Add(_ => ShowInputState());
        MessageField.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) SendMessage();
        });
        ChatButton.Setup(_ =>
        {
            if (string.IsNullOrWhiteSpace(MessageField.Text)) MessageField.Edit();
            else SendMessage();
        });
        ShowInputState();
    }

    private void ShowInputState()
    {
        var length = MessageField.LetterCount;
        (WriteIcon.Active, SendIcon.Active, CharactersLeft.Object.Active) = (length == 0, length > 0, length > 0);
        CharactersLeft.Text = Util.Format("{0:N0}", MaxLength - length);
    }

    private void SendMessage()
    {
        var text = MessageField.Text.Trim();
        MessageField.Text = "";
        if (text == "") return;
        var now = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC());
        var message = new GuildChatMessage(now, Player.GetSocialBasicInfo()!, text, $"{Guid.NewGuid()}");
        StartRoutine(SubmitChatAndRefresh(message));
    }

    /// <summary>Shows the message at once. If the server doesn't take it, it returns to the field.</summary>
    private IEnumerator SubmitChatAndRefresh(GuildChatMessage message)
    {
        ChangeMessages(() => _activeMessages.AddPendingMessage(message), toEnd: true);
        Analytics.Instance.GuildMessage(Player.GuildInfo!, message.ClientGuid);
        _sending++;
        var response = ThriftServer.Instance.Send(new GuildChatPostRequest(message.Message, message.ClientGuid));
        yield return response;
        _sending--;
        if (!_isSetup || !Player.InGuild) yield break;
        if (response.Payload is null)
        {
            ChangeMessages(() => _activeMessages.RemovePendingMessage(message));
            if (MessageField.Text == "") MessageField.Text = message.Message;
        }
        TakeNewMessages();
    }
}
