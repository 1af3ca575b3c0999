namespace Vantorial.Engine;

public enum AnimatorParameterKind
{
    Bool,
    Float,

    /// <summary>Stays set until a transition uses it or code resets it.</summary>
    Trigger,
}
