using Vantorial.Engine;

namespace QV;

/// <summary>A free place for a featured hero on the player's own profile. The first one is for the avatar.</summary>
public sealed class FeaturedSetHeroView : PoolableObject
{
    [Set] public required SceneObject YourAvatarSection { get; init; }
    [Set] public required SceneObject YouFeaturedHeroText { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    public void Setup(bool isAvatar, Action choose)
    {
        (YourAvatarSection.Active, YouFeaturedHeroText.Active) = (isAvatar, !isAvatar);
        Button.Setup(_ => choose());
    }
}
