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
    /// <param name="values">Replace {0} and so on, as in letters.</param>
    public static Refusal ForPlayer(Player player, LocalizedString text, ErrorReason reason = ErrorReason.RequestSpecific, params ReadOnlySpan<object> values)
    {
        var written = player.Format(text, values);
        return new(new Error(reason, written) { ErrorPopup = new("", written, []) });
    }
}
