namespace QV;

/// <summary>The target value of an animated property on the board.</summary>
/// <param name="Delay">In seconds, like the duration.</param>
public sealed record BoardAnimValue<TTarget, TValue>(TTarget TargetObject, string Name, TValue SourceValue, TValue TargetValue, float Delay, float Duration);
