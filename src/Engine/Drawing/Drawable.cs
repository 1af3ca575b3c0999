using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// A component that paints something flat at its object's place. Below a <see cref="Canvas"/> the order of the tree
/// is the order of painting; elsewhere <see cref="SortingLayer"/>, <see cref="Order"/> and the distance decide.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>Multiplies what is painted; its alpha is the opacity.</summary>
    [Set] public Color Color { get; set; } = Color.White;

    /// <summary>Shared with others.</summary>
    [Set] public Material? Material { get; set; }

    /// <summary>How it mixes with what lies behind it.</summary>
    [Set] public BlendMode Blend { get; set; }

    [Set] public int SortingLayer { get; set; }
    [Set] public int Order { get; set; }

    /// <summary>Whether the pointer can hit it.</summary>
    [Set] public bool Touchable { get; set; } = true;

    /// <summary>Everything that it paints lies in here, in its object's own space.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Paints in the object's own space (Y up), which the painter has set up.</summary>
    protected internal abstract void Draw(Painter painter);
}
