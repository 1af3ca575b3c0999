namespace Vantorial.Engine;

/// <summary>What neighbouring letters share.</summary>
internal readonly record struct LetterLook(Typeface Face, float Size, TextMarks Marks, Picture? Picture);
