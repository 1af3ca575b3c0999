/*
 * Pairs a curve with the member or component that it drives.
 */
namespace Vantorial.Engine;

internal sealed record ClipCurve(ClipTarget Target, Curve Curve);
