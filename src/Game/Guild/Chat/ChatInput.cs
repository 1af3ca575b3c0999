using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The field in which players write to a chat, and the button beside it.</summary>
internal static class ChatInput
{
    /// <param name="button">Starts writing, or sends what is written.</param>
    public static void Setup(InputField field, DarkenButton button, Action send)
    {
        (field.Limit, field.LimitsUnits) = (ConfigManager.Data.GuildSettings.MaxChatMessageLength, true);
        field.Validator = TextInputFilter.ValidateInputAllowEmoji;
        field.OnEnded.Add(why =>
        {
            if (why == EditEnd.Enter) send();
        });
        button.Setup(_ =>
        {
            if (string.IsNullOrWhiteSpace(field.Text)) field.Edit();
            else send();
        });
    }

    /// <summary>Empties the field, and returns its text as a message of the player. Null if there is none.</summary>
    public static GuildChatMessage? Take(InputField field)
    {
        var text = field.Text.Trim();
        field.Text = "";
        return text == "" ? null
            : new(DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC()), ProfileManager.Player.GetSocialBasicInfo()!, text, $"{Guid.NewGuid()}");
    }

    /// <summary>Returns a message that the server has refused to the field, unless the player is writing another one.</summary>
    public static void Return(InputField field, GuildChatMessage message)
    {
        if (field.Text == "") field.Text = message.Message;
    }
}
