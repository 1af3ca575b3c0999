using System.Diagnostics;

namespace QV.Content;

/// <summary>Something that a chapter can't have meant, with the line in which it stands, as compilers tell it.</summary>
public sealed class MistakeException(Chapter chapter, Exception cause) : Exception($"{PlaceIn(chapter, cause)}: error: {cause.Message}", cause)
{
    private static string PlaceIn(Chapter chapter, Exception cause) =>
        new StackTrace(cause, fNeedFileInfo: true).GetFrames().LastOrDefault(frame => frame.GetMethod()?.DeclaringType == chapter.GetType()) is { } frame && frame.GetFileName() is { } file
            ? $"{file}({frame.GetFileLineNumber()})"
            : chapter.GetType().Name;
}
