using Vantorial.Engine;

namespace QV;

/// <summary>For the same place: a title, and below it the time that is left. The screen fills it.</summary>
public sealed class NavigationBarSubtitleCountdown : Component
{
    [Set] public required Label Title { get; init; }
    [Set] public required Label Subtitle { get; init; }
    [Set] public required CountdownTimerDisplay SubtitleCountdown { get; init; }
}
