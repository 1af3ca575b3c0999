/*
 * Stores a stepped track; equal indices in Times and Values belong together.
 */
namespace Vantorial.Engine;

internal sealed record ClipSteps(ClipTarget Target, float[] Times, object?[] Values);
