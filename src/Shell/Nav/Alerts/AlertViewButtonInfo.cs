using Vantorial.Engine;

namespace QV;

/// <summary>A button of a message box. It closes nothing by itself: that is the business of its action.</summary>
/// <param name="ButtonText">In the player's language.</param>
/// <param name="OnClickAction">None for a button that is switched off.</param>
/// <param name="Param">Handed to the action.</param>
public sealed record AlertViewButtonInfo(string? ButtonText, Action<object?>? OnClickAction, object? Param = null)
{
    /// <summary>The way back, next to the button that does what was asked for.</summary>
    public bool DimButton { get; init; }

    public bool UpperCase { get; init; }

    /// <summary>By default, what suits the button.</summary>
    public Color? ButtonTextColor { get; init; }
}
