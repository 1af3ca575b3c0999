using System.Globalization;

namespace Quorvik.Ostrim;

/// <param name="Format">With placeholders such as {0}, if there are arguments.</param>
public sealed record OstrimLogEvent(LogLevel Level, string Format, object?[] Args)
{
    public string Text => Args.Length == 0 ? Format : string.Format(CultureInfo.InvariantCulture, Format, Args);
}
