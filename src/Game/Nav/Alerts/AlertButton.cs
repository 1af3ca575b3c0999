using Vantorial.Engine;

namespace QV;

/// <summary>A button of a message box. It closes nothing by itself: that is the business of its action.</summary>
/// <param name="Text">In the player's language.</param>
/// <param name="OnClick">None for a button that is switched off.</param>
/// <param name="Param">Handed to the action.</param>
public sealed record AlertButton(string? Text, Action<object?>? OnClick, object? Param = null)
{
    /// <summary>The way back, next to the button that does what was asked for.</summary>
    public bool IsDim { get; init; }

    public bool UpperCase { get; init; }

    /// <summary>By default, what suits the button.</summary>
    public Color? TextColor { get; init; }
}

/// <summary>A box to tick below the text of a message.</summary>
/// <param name="OnClick">Hears whether it is ticked now.</param>
public sealed record AlertCheckBox(string? Text, bool Ticked = true, Action<bool>? OnClick = null);
