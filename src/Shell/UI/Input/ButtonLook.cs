using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Beside a <see cref="DarkenButton"/>: shows pictures for its states in place of darkening it. What stands on the face
/// sinks with it.
/// </summary>
public sealed class ButtonLook : Component
{
    public enum State { Normal, Pressed, Disabled }

    /// <summary>The face of a held button lies so much lower, in units.</summary>
    private const float Sink = 2.8f;

    private readonly Dictionary<Label, Color> _ink = [];
    private State _state;

    [Set] public Picture? PressedPicture { get; set; }
    [Set] public Picture? DisabledPicture { get; set; }

    /// <summary>What stands on the face.</summary>
    [Set] public LayoutRect? Content { get; set; }

    /// <summary>For the pictures on a button that is switched off.</summary>
    [Set] public Color DisabledTint { get; set; } = new(0.72f, 0.8f, 0.8f);

    /// <summary>Its letters then, and the ink around them, whatever colours they had.</summary>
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
            foreach (var label in Object.GetAllBelow<Label>(inactiveToo: true)) (_ink[label], label.OutlineColor, label.Color) = (label.OutlineColor, DisabledInk, DisabledText);
        else
        {
            foreach (var (label, ink) in _ink)
                if (label.IsAlive()) label.OutlineColor = ink;
            _ink.Clear();
        }
    }
}
