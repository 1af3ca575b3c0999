namespace Vantorial.Engine;

internal enum LetterKind
{
    Ink,
    Space,

    /// <summary>The line ends here.</summary>
    Break,
}
