using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// A component that paints something flat at its object's place. Below a <see cref="Canvas"/> the order of the tree
/// is the order of painting; elsewhere <see cref="SortingLayer"/>, <see cref="Order"/> and the distance decide.
/// </summary>
public abstract class Drawable : Component
{
    private Material? _material;
    private bool _ownsMaterial;

    /// <summary>Multiplies what is painted; its alpha is the opacity.</summary>
    [Set] public Color Color { get; set; } = Color.White;

    /// <summary>Others may use it too. <see cref="OwnMaterial"/> is for changes that are meant for this one only.</summary>
    [Set]
    public Material? Material
    {
        get => _material;
        set => (_material, _ownsMaterial) = (value, false);
    }

    /// <summary>How it mixes with what lies behind it.</summary>
    [Set] public BlendMode Blend { get; set; }

    [Set] public int SortingLayer { get; set; }
    [Set] public int Order { get; set; }

    /// <summary>Switched off, it is there and moves, but nobody sees it.</summary>
    [Set] public bool Visible { get; set; } = true;

    /// <summary>Whether the pointer can hit it.</summary>
    [Set] public bool Touchable { get; set; } = true;

    /// <summary>The material, copied when first asked for.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (_material is null) throw new InvalidOperationException($"\"{Object.Path}\" has no material");
            if (!_ownsMaterial) (_material, _ownsMaterial) = (_material.Copy(), true);
            return _material;
        }
    }

    /// <summary>Everything that it paints lies in here, in its object's own space.</summary>
    public abstract Box Bounds { get; }

    /// <summary>How far it reaches before and behind its own plane: nothing that is flat does.</summary>
    internal virtual (float Front, float Back) Depth => default;

    /// <summary>The upright box around it in the world.</summary>
    public Box3 WorldBounds
    {
        get
        {
            var (box, matrix) = (Bounds, Matrix);
            var (half, center) = (box.Size / 2, Vector3.Transform(new Vector3(box.Center, 0), matrix));
            return new(center, new(
                MathF.Abs(matrix.M11) * half.X + MathF.Abs(matrix.M21) * half.Y,
                MathF.Abs(matrix.M12) * half.X + MathF.Abs(matrix.M22) * half.Y,
                MathF.Abs(matrix.M13) * half.X + MathF.Abs(matrix.M23) * half.Y));
        }
    }

    /// <summary>
    /// Another number whenever it would paint something else in the same place; 0 if it may do so at any time.
    /// Costly things are kept for as long as it stays the same.
    /// </summary>
    protected internal virtual int Appearance => 0;

    /// <summary>From the space in which it paints to the world.</summary>
    internal virtual Matrix4x4 Matrix => Transform.Matrix;

    /// <summary>Paints in the object's own space (Y up), which the painter has set up.</summary>
    protected internal abstract void Draw(Painter painter);
}
