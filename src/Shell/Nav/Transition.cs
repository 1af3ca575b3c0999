namespace QV;

/// <summary>The direction in which a screen enters or leaves. The exit of a pair is its entry plus 2.</summary>
public enum Transition
{
    Unknown = 0,
    InLeft = 1,
    InRight = 2,
    OutLeft = 3,
    OutRight = 4,
}
