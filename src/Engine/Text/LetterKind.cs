namespace Vantorial.Engine;

internal enum LetterKind
{
    Ink,
    Space,

    /// <summary>A line break.</summary>
    Break,
}
