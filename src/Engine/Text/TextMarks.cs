namespace Vantorial.Engine;

internal readonly record struct TextMarks(float Size, bool Bold, bool Italic, bool Underlined, Color? Color, string? Link);
