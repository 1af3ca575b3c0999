using Vantorial.Engine;

namespace QV;

/// <summary>A page of the featured heroes on a player's profile. The first page shows the avatar, all others a text.</summary>
public sealed class FeaturedSetHeroView : Component
{
    [Set] public required SceneObject YourAvatarSection { get; init; }
    [Set] public required SceneObject YouFeaturedHeroText { get; init; }
}
