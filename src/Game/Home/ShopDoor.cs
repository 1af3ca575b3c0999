using Vantorial.Engine;

namespace QV;

/// <summary>Marks the way to the shop while the home tab calls for an offer there.</summary>
public sealed class ShopDoor : Component, IUpdate
{
    private readonly ProfileValue<bool> _calls = new(HomeBadge.HasClaimable);

    [Set] public required SceneObject Badge { get; init; }

    public void Update() => Badge.Active = _calls.Get();
}
