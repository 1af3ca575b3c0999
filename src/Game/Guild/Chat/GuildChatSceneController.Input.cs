using System.Collections;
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

    private void SetupInput()
    {
        ChatInput.Setup(MessageField, ChatButton, SendMessage);
        MessageField.OnChanged.Add(_ => ShowInputState());
        ShowInputState();
    }

    private void ShowInputState()
    {
        var isEmpty = MessageField.Text == "";
        (WriteIcon.Active, SendIcon.Active, CharactersLeft.Object.Active) = (isEmpty, !isEmpty, !isEmpty);
        CharactersLeft.Text = Util.Format("{0:N0}", MessageField.Room);
    }

    private void SendMessage()
    {
        if (ChatInput.Take(MessageField) is { } message) StartRoutine(SubmitChatAndRefresh(message));
    }

    /// <summary>Shows the message at once. If the server doesn't take it, it returns to the field.</summary>
    private IEnumerator SubmitChatAndRefresh(GuildChatMessage message)
    {
        ChangeMessages(() => _activeMessages.AddPendingMessage(message), toEnd: true);
        TableRect.PlayArrival(_activeMessages, [message]);
        Analytics.Instance.GuildMessage(Model.Guild!, message.ClientGuid);
        _sending++;
        var response = ThriftServer.Instance.Send(new GuildChatPostRequest(message.Message, message.ClientGuid));
        // Also after the player has left the screen, where this routine ends.
        response.ResponseFinishedEvent += static (_, _) => Player.GuildChatUnseen.Count = 0;
        yield return response;
        _sending--;
        if (!_isSetup || !Player.InGuild) yield break;
        if (response.Payload is null)
        {
            ChangeMessages(() => _activeMessages.RemovePendingMessage(message));
            ChatInput.Return(MessageField, message);
        }
        TakeNewMessages();
    }
}
