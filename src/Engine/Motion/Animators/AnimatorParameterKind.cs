namespace Vantorial.Engine;

public enum AnimatorParameterKind
{
    Bool,
    Float,

    /// <summary>Stays raised until a transition uses it or somebody resets it.</summary>
    Trigger,
}
