using Vantorial.Engine;

namespace QV;

/// <summary>A button of a message box. It doesn't close the box by itself; its action has to.</summary>
/// <param name="ButtonText">In the player's language.</param>
/// <param name="OnClickAction">Null for a disabled button.</param>
/// <param name="Param">Passed to the action.</param>
public sealed record AlertViewButtonInfo(string? ButtonText, Action<object?>? OnClickAction, object? Param = null)
{
    /// <summary>Whether the button has a subdued look, for cancelling.</summary>
    public bool DimButton { get; init; }

    public bool UpperCase { get; init; }

    /// <summary>Whether Enter presses it. By default, it presses the only button that isn't dim.</summary>
    public bool IsDefault { get; init; }

    /// <summary>By default, the colour depends on the button's look.</summary>
    public Color? ButtonTextColor { get; init; }
}
