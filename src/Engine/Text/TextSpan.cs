namespace Vantorial.Engine;

/// <summary>A piece of text with one look, or a picture or a gap in its place.</summary>
internal readonly record struct TextSpan(string Text, TextMarks Marks, Picture? Picture = null, float Gap = 0);
