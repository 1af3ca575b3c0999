namespace QV;

/// <summary>Where a screen comes from or goes to. The way out of a pair is its way in plus 2.</summary>
public enum Transition
{
    Unknown = 0,
    InLeft = 1,
    InRight = 2,
    OutLeft = 3,
    OutRight = 4,
}
