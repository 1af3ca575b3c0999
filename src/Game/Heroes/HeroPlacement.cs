using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Moves its object so that a hero stands where one of the figure's bones says. The settings of the configuration name the bone. Without it, the
/// hero stays where the scene has put it.
/// </summary>
public sealed class HeroPlacement : Component, IUpdate
{
    private (FigureData? Data, float Scale) _placed;

    /// <summary>The figure's position in the scene file. Entrances move it.</summary>
    private Vector2 _feet;

    [Set] public required Figure Figure { get; init; }

    /// <summary>Whether the hero is an ally who leaves room for the values on the right. Otherwise the hero stands alone.</summary>
    [Set] public bool IsAlly { get; init; }

    protected override void OnCreated() => _feet = Figure.Rect.AnchoredPosition;

    /// <summary>The place depends on the hero, and on the size, which is known when the figure has loaded.</summary>
    public void Update()
    {
        var current = (Figure.Data, Figure.Transform.LocalScale.Y);
        if (current == _placed || Figure.Data is null) return;
        _placed = current;
        Rect.AnchoredPosition = IsAlly ? PlaceOfAlly() : PlaceAlone() * Figure.Transform.LocalScale.Y;
    }

    private Vector2 PlaceAlone()
    {
        var settings = ConfigManager.Data.Settings;
        if (Figure.TryGetBone(settings.GachaPositionBone, out var place, out _)) return place;
        if (!Figure.TryGetBone(settings.HelperPositionBone, out var bone, out _)) return Vector2.Zero;
        var x = bone.X < settings.GachaPositionMin ? settings.GachaPositionMin - bone.X : -bone.X / 2;
        if (bone.X > settings.GachaPositionMax) x = settings.GachaPositionMax - bone.X;
        return new((float)x, 0);
    }

    /// <summary>The bone is at half the height, and the hero in the left half.</summary>
    private Vector2 PlaceOfAlly()
    {
        if (!Figure.TryGetBone(ConfigManager.Data.Settings.HelperPositionBone, out var bone, out _)) return Vector2.Zero;
        bone *= Figure.Transform.LocalScale.Y;
        return new Vector2(Rect.Width / 4 - bone.X / 2, Rect.Height / 2 - bone.Y) - Figure.Rect.AnchorMin * Rect.Box.Size - _feet;
    }
}
