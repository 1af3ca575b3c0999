namespace QV;

/// <summary>A box to tick below the text of a message.</summary>
/// <param name="OnClickAction">Hears whether it is ticked now.</param>
public sealed record AlertViewCheckBoxInfo(string? Text, bool Ticked = true, Action<bool>? OnClickAction = null);
