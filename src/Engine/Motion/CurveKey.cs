namespace Vantorial.Engine;

/// <summary>A key of a curve, with the slopes before and after it. An infinite slope makes a step.</summary>
public readonly record struct CurveKey(float Time, float Value, float Arrives = 0, float Leaves = 0);
