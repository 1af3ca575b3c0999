namespace Vantorial.Engine;

/// <summary>The font and formatting that consecutive letters share.</summary>
internal readonly record struct LetterLook(Typeface Face, float Size, TextMarks Marks, Picture? Picture);
