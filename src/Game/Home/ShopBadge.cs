using Vantorial.Engine;

namespace QV;

/// <summary>Shows the badge of the home page's shop button while the home tab has one for an offer.</summary>
public sealed class ShopBadge : Component, IUpdate
{
    private readonly ProfileValue<bool> _hasClaimable = new(HomeBadge.HasClaimable);

    [Set] public required SceneObject Badge { get; init; }

    public void Update() => Badge.Active = _hasClaimable.Get();
}
