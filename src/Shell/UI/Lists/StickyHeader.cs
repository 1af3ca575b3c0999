using Vantorial.Engine;

namespace QV;

/// <summary>Shows the background of a section header only while it sticks to the top of the list, where rows pass behind it.</summary>
public sealed class StickyHeader : Component
{
    [Set] public required SceneObject Background { get; init; }

    /// <summary>Whether to show the background everywhere.</summary>
    [Set] public bool IsAlwaysShown { get; init; }

    /// <summary>Called by the list.</summary>
    public void Stick(bool isAtTop) => Background.Active = isAtTop || IsAlwaysShown;
}
