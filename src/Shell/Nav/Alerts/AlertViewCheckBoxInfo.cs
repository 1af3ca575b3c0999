namespace QV;

/// <summary>A check box below the text of a message.</summary>
/// <param name="OnClickAction">Called with whether it is ticked.</param>
public sealed record AlertViewCheckBoxInfo(string? Text, bool Ticked = true, Action<bool>? OnClickAction = null);
