namespace QV.Protocol;

public partial class Error
{
    /// <summary>
    /// The reason of a refusal in the player's language, or null if only developers should read the details. It is sent as a
    /// popup without buttons.
    /// </summary>
    public string? PlayerText => ErrorPopup is { Buttons.Count: 0 } popup ? popup.Message : null;
}
