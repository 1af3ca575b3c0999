using System.Numerics;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// A component that paints something flat at its object's place. Below a <see cref="Canvas"/> the order of the tree
/// is the order of painting; elsewhere <see cref="SortingLayer"/>, <see cref="Order"/> and the distance decide.
/// </summary>
public abstract class Drawable : Component
{
    [Set] public Color Color { get; set; } = Color.White;
    [Set] public Material? Material { get; set; }
    [Set] public int SortingLayer { get; set; }
    [Set] public int Order { get; set; }

    /// <summary>Whether the pointer can hit it.</summary>
    [Set] public bool Touchable { get; set; } = true;

    /// <summary>Everything that it paints lies in here, in its object's own space.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Paints in the object's own space (Y up), which the painter has set up.</summary>
    protected internal abstract void Draw(Painter painter);
}

/// <summary>The top of a tree that is laid out and painted like a page: 320 units wide, in the order of the tree.</summary>
public class Canvas : Component
{
    protected override void OnCreated() => World.Layout.AddPage(Rect);
}

/// <summary>A named effect with named values. Drawables may share one; <see cref="Copy"/> makes one's own.</summary>
public sealed class Material
{
    public required string Effect { get; init; }

    public Material Copy() => new() { Effect = Effect };
}

/// <summary>What drawables paint with.</summary>
public sealed class Painter
{
    /// <summary>The bare canvas, for what the painter has no word for.</summary>
    public required SKCanvas Skia { get; init; }
}

/// <summary>Paints what the cameras of the world see.</summary>
public sealed class Renderer(World world) : IDisposable
{
    internal World World { get; } = world;

    public void Draw(SKCanvas target) { }

    public void Dispose() { }
}
