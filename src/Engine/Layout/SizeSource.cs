namespace Vantorial.Engine;

public enum SizeSource
{
    /// <summary>The preferred size of the object's layout elements.</summary>
    Elements,

    /// <summary>The object's current size.</summary>
    Own,

    /// <summary>The space that the other children leave.</summary>
    Rest,
}
