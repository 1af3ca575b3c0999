using Vantorial.Engine;

namespace QV;

/// <summary>Content for the middle of the bar: a title and a countdown. The screen fills it.</summary>
public sealed class NavigationBarSubtitleCountdown : Component
{
    [Set] public required Label Title { get; init; }
    [Set] public required Label Subtitle { get; init; }
    [Set] public required CountdownTimerDisplay SubtitleCountdown { get; init; }
}
