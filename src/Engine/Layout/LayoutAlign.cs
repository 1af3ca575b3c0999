namespace Vantorial.Engine;

/// <summary>The alignment of content in a larger space.</summary>
public enum LayoutAlign
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, Middle, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}
