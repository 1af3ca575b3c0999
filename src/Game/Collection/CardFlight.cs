using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lets an animation clip move a card from its place on one screen to the middle of the page, and from there to its place
/// on another screen.
/// </summary>
public sealed class CardFlight : Component, ILateUpdate
{
    private (Vector2 Position, float Scale) _from, _here, _to;
    private float _applied = float.NaN;

    /// <summary>Where the card starts, if it isn't the place of the first card. It can be a waypoint of the animation.</summary>
    [Set] public LayoutRect? From { get; init; }

    /// <summary>Written by clips: 0 is the first place, 1 the place in the template, 2 the last place.</summary>
    [Set] public float Way { get; set; }

    public void Setup(CardPlace from, CardPlace to)
    {
        _here = (new(Transform.LocalPosition.X, Transform.LocalPosition.Y), 1);
        (_from, _to) = (Localize(From.IsAlive() ? CardPlace.Of(From) : from), Localize(to));
        _applied = float.NaN;
        LateUpdate();
    }

    public void LateUpdate()
    {
        if (Way == _applied || _here.Scale == 0) return;
        _applied = Way;
        var (start, end, part) = Way < 1 ? (_from, _here, Way) : (_here, _to, Way - 1);
        Transform.LocalPosition = new(Vector2.Lerp(start.Position, end.Position, part), 0);
        Transform.LocalScale = new(float.Lerp(start.Scale, end.Scale, part));
    }

    private (Vector2, float) Localize(CardPlace place) =>
        (World.Renderer.TryToLocal(Object.Parent!.Transform, place.Middle, out var at) ? at : _here.Position, place.Size.Y / Rect.Height);
}
