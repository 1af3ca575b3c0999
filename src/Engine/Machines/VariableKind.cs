namespace Vantorial.Engine;

/// <summary>The kinds of values that machines keep, in the order in which their tables are listed.</summary>
public enum VariableKind
{
    Float, Int, Bool, Object, Text, Vector2, Vector3, Color, Rectangle, Material, Picture, Rotation, Any, Array, Enumeration,
}
