namespace Vantorial.Engine;

/// <summary>The optional settings of a tween, which the extension methods take as named arguments.</summary>
internal readonly record struct TweenOptions(Ease Ease, float Delay, Action? Then, bool Unscaled);
