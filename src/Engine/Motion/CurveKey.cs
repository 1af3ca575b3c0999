namespace Vantorial.Engine;

/// <summary>A moment of a curve, with the slopes at which the curve arrives and leaves. An endless slope is a step.</summary>
public readonly record struct CurveKey(float Time, float Value, float Arrives = 0, float Leaves = 0);
