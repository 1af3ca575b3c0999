using System.Globalization;
using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Refuses a request. All its changes are undone, and the client gets the reason.</summary>
public sealed class Refusal(Error error) : Exception(error.ErrorDetails)
{
    public Error Error => error;

    /// <summary>For everything that has no reason of its own in the protocol.</summary>
    /// <param name="details">For developers. Players don't read it.</param>
    public Refusal(string details) : this(ErrorReason.RequestSpecific, details) { }

    /// <summary>Use reasons of 1000 and above only if the client handles them: otherwise they restart the game.</summary>
    public Refusal(ErrorReason reason, string details = "") : this(new Error(reason, details)) { }

    /// <summary>For what can happen to honest players. They read the text in their language, and the game goes on.</summary>
    public static Refusal ForPlayer(Player player, LocalizedString text, ErrorReason reason = ErrorReason.RequestSpecific) =>
        ForPlayer(player.Translate(text), reason);

    /// <summary>For missions whose event has ended while the player was choosing.</summary>
    public static Refusal Closed(Player player, LocalizedString mission)
    {
        var text = string.Format(CultureInfo.InvariantCulture, player.Translate(ServerTexts.MissionClosed), player.Translate(mission));
        return ForPlayer(text, ErrorReason.RequestSpecific);
    }

    private static Refusal ForPlayer(string text, ErrorReason reason) => new(new Error(reason, text) { ErrorPopup = new("", text, []) });
}
