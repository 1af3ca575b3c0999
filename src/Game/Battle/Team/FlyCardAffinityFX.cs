using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the cards of the next wave flying in the distance. Each slot gets the card of its enemy's affinity.</summary>
public sealed class FlyCardAffinityFX : Component
{
    [Set] public SceneObject? FireCard { get; init; }
    [Set] public SceneObject? WaterCard { get; init; }
    [Set] public SceneObject? EarthCard { get; init; }
    [Set] public SceneObject? LightCard { get; init; }
    [Set] public SceneObject? DarkCard { get; init; }

    /// <summary>Five at most.</summary>
    [Set] public required SceneObject[] Cards { get; init; }

    /// <summary>Slots without an enemy stay as they are.</summary>
    public void SetupCards(List<AffinityID> affinities)
    {
        for (var i = 0; i < Math.Min(affinities.Count, Cards.Length); i++) ConfigureCard(Cards[i], affinities[i]);
    }

    /// <summary>The new card gets the position of the old one.</summary>
    public void ConfigureCard(SceneObject slot, AffinityID affinity)
    {
        if (GetAffinity(affinity) is not { } template) return;
        var old = slot.Children.Count > 0 ? slot.Children[0].Transform : null;
        var card = template.Copy(slot);
        card.Active = true;
        (card.Transform.LocalPosition, card.Transform.LocalRotation, card.Transform.LocalScale) =
            old is null ? (default, System.Numerics.Quaternion.Identity, System.Numerics.Vector3.One) : (old.LocalPosition, old.LocalRotation, old.LocalScale);
        for (var i = slot.Children.Count - 1; i >= 0; i--)
            if (slot.Children[i] != card) slot.Children[i].Destroy();
    }

    public SceneObject? GetAffinity(AffinityID affinity) => affinity switch
    {
        AffinityID.Fire => FireCard,
        AffinityID.Earth => EarthCard,
        AffinityID.Water => WaterCard,
        AffinityID.Light => LightCard,
        AffinityID.Dark => DarkCard,
        _ => null,
    };
}
