using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a picture for each state of the <see cref="DarkenButton"/> beside it instead of darkening it. The content
/// moves down with a pressed button.
/// </summary>
public sealed class ButtonLook : Component
{
    public enum State { Normal, Pressed, Disabled }

    /// <summary>The distance that a pressed button moves down, in units.</summary>
    private const float Sink = 2.8f;

    private readonly Dictionary<Label, Color> _ink = [];
    private State _state;

    [Set] public Picture? PressedPicture { get; set; }
    [Set] public Picture? DisabledPicture { get; set; }

    /// <summary>The content on the button.</summary>
    [Set] public LayoutRect? Content { get; set; }

    /// <summary>The tint for images on a disabled button.</summary>
    [Set] public Color DisabledTint { get; set; } = new(0.72f, 0.8f, 0.8f);

    /// <summary>The text and outline colours on a disabled button, which replace all others.</summary>
    [Set] public Color DisabledText { get; set; } = new(169 / 255f, 188 / 255f, 188 / 255f);
    [Set] public Color DisabledInk { get; set; } = new(32 / 255f, 56 / 255f, 64 / 255f);

    public void Show(State state)
    {
        if (Content.IsAlive() && (state == State.Pressed) != (_state == State.Pressed))
            Content.AnchoredPosition += new Vector2(0, state == State.Pressed ? -Sink : Sink);
        if ((state == State.Disabled) != (_state == State.Disabled)) Ink(state == State.Disabled);
        _state = state;
        Object.Need<Image>().OverridePicture = state switch
        {
            State.Pressed => PressedPicture,
            State.Disabled => DisabledPicture,
            _ => null,
        };
    }

    private void Ink(bool disabled)
    {
        if (disabled)
            foreach (var label in Object.GetAllBelow<Label>(inactiveToo: true))
                (_ink[label], label.OutlineColor, label.Color) = (label.OutlineColor, DisabledInk, DisabledText);
        else
        {
            foreach (var (label, ink) in _ink)
                if (label.IsAlive()) label.OutlineColor = ink;
            _ink.Clear();
        }
    }
}
