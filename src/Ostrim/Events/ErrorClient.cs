namespace Quorvik.Ostrim;

/// <summary>An error in the game's log.</summary>
public sealed class ErrorClient : CustomEvent
{
    public ErrorClient(string reason, string details) : base("Error", "Client")
    {
        SetDimension(TallixDimension.Reason, reason);
        SetDimension(TallixDimension.Details, details);
    }

    internal static bool IsErrorClientEvent(IAction action) => action is SubmitCustomEventAction { CustomEvent: ErrorClient };
}
