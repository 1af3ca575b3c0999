namespace QV;

/// <summary>A value that something on the board is taken to.</summary>
/// <param name="Delay">In seconds, like the duration.</param>
public sealed record BoardAnimValue<TTarget, TValue>(TTarget TargetObject, string Name, TValue SourceValue, TValue TargetValue, float Delay, float Duration);
