using Vantorial.Engine;

namespace QV;

/// <summary>Shows whether a boss of a series is defeated, can be fought now, or comes later.</summary>
public sealed class MultiBossCounterIconInstance : Component
{
    [Set] public required SceneObject ActiveIcon { get; init; }
    [Set] public required SceneObject UpcomingIcon { get; init; }
    [Set] public required SceneObject DefeatedIcon { get; init; }

    public void SetIconActive() => Show(ActiveIcon);
    public void SetIconUpcoming() => Show(UpcomingIcon);
    public void SetIconDefeated() => Show(DefeatedIcon);

    private void Show(SceneObject icon)
    {
        Object.Active = true;
        foreach (var other in new[] { ActiveIcon, UpcomingIcon, DefeatedIcon }) other.Active = other == icon;
    }
}
