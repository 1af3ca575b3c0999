using System.Diagnostics;

namespace QV.Content;

/// <summary>An error in a chapter. The message has the file and line in the format of compilers.</summary>
public sealed class MistakeException(Chapter chapter, Exception cause) : Exception($"{PlaceIn(chapter, cause)}: error: {cause.Message}", cause)
{
    private static string PlaceIn(Chapter chapter, Exception cause)
    {
        var frames = new StackTrace(cause, fNeedFileInfo: true).GetFrames().Where(frame => frame.GetMethod()?.DeclaringType == chapter.GetType()).ToList();
        // Chapters write their entries in methods without parameters. The helpers that these call have parameters.
        var entry = frames.Find(static frame => frame.GetMethod()!.GetParameters().Length == 0) ?? frames.LastOrDefault();
        return entry?.GetFileName() is { } file ? $"{file}({entry.GetFileLineNumber()})" : chapter.GetType().Name;
    }
}
