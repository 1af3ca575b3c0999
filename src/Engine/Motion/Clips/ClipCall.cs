/*
 * Stores one timed method call; an empty path means the playing object.
 */
namespace Vantorial.Engine;

internal sealed record ClipCall(float Time, string Path, string Message, object? Argument);
