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

    private State _state;

    [Set] public Picture? PressedPicture { get; set; }
    [Set] public Picture? DisabledPicture { get; set; }

    /// <summary>What stands on the face.</summary>
    [Set] public LayoutRect? Content { get; set; }

    /// <summary>For what stands on a button that is switched off.</summary>
    [Set] public Color DisabledTint { get; set; } = new(0.72f, 0.8f, 0.8f);

    public void Show(State state)
    {
        if (Content.IsAlive() && (state == State.Pressed) != (_state == State.Pressed))
            Content.AnchoredPosition += new Vector2(0, state == State.Pressed ? -Sink : Sink);
        _state = state;
        Object.Need<Image>().OverridePicture = state switch
        {
            State.Pressed => PressedPicture,
            State.Disabled => DisabledPicture,
            _ => null,
        };
    }
}
