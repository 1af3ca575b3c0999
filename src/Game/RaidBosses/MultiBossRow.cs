using Vantorial.Engine;

namespace QV;

/// <summary>Shows the progress of a series of bosses. A press lists the others.</summary>
public sealed class MultiBossRow : Component
{
    /// <summary>Points up while the others are listed.</summary>
    [Set] public required SceneObject Arrow { get; init; }
}
