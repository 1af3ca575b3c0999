namespace Vantorial.Engine;

/// <summary>The types of machine variables, in the order in which they are listed.</summary>
public enum VariableKind
{
    Float, Int, Bool, Object, Text, Vector2, Vector3, Color, Rectangle, Material, Picture, Rotation, Any, Array, Enumeration,
}
