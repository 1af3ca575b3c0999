namespace Vantorial.Engine;

/// <summary>The rest of what can be said about a tween; the operations that start one take it apart as named arguments.</summary>
internal readonly record struct TweenOptions(Ease Ease, float Delay, Action? Then, bool Unscaled);
