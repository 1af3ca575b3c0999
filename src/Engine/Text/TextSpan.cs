namespace Vantorial.Engine;

/// <summary>A piece of text with the same formatting, or a picture or gap.</summary>
internal readonly record struct TextSpan(string Text, TextMarks Marks, Picture? Picture = null, float Gap = 0);
