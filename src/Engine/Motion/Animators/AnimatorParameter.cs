/*
 * Declares one named animator input with its kind and start value, 0 by default.
 */
namespace Vantorial.Engine;

public sealed record AnimatorParameter(string Name, AnimatorParameterKind Kind, float Start = 0);
