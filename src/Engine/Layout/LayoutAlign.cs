namespace Vantorial.Engine;

/// <summary>Where things lie in a space that is larger than they are.</summary>
public enum LayoutAlign
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, Middle, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}
