using System.Diagnostics;

namespace QV.Content;

/// <summary>An error in a chapter. The message has the file and line in the format of compilers.</summary>
public sealed class MistakeException(Chapter chapter, Exception cause) : Exception($"{PlaceIn(chapter, cause)}: error: {cause.Message}", cause)
{
    private static string PlaceIn(Chapter chapter, Exception cause) =>
        new StackTrace(cause, fNeedFileInfo: true).GetFrames().LastOrDefault(frame => frame.GetMethod()?.DeclaringType == chapter.GetType()) is { } frame && frame.GetFileName() is { } file
            ? $"{file}({frame.GetFileLineNumber()})"
            : chapter.GetType().Name;
}
