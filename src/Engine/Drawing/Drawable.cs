using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Base class of components that draw something flat. Below a <see cref="Canvas"/>, they are drawn in the order of the
/// tree; otherwise by <see cref="SortingLayer"/>, <see cref="Order"/> and distance.
/// </summary>
public abstract class Drawable : Component
{
    private Material? _material;
    private bool _ownsMaterial;

    /// <summary>Multiplied with the drawn colours. Alpha is the opacity.</summary>
    [Set] public Color Color { get; set; } = Color.White;

    /// <summary>The material, which several drawables can share. Use <see cref="OwnMaterial"/> for changes to only this one.</summary>
    [Set]
    public Material? Material
    {
        get => _material;
        set => (_material, _ownsMaterial) = (value, false);
    }

    /// <summary>How the drawable is blended with what is behind it.</summary>
    [Set] public BlendMode Blend { get; set; }

    [Set] public int SortingLayer { get; set; }
    [Set] public int Order { get; set; }

    /// <summary>Whether the drawable is drawn. Invisible ones keep their place in the layout.</summary>
    [Set] public bool Visible { get; set; } = true;

    /// <summary>Whether touches hit the drawable instead of what is behind it.</summary>
    [Set] public bool Touchable { get; set; }

    /// <summary>A copy of the material for this drawable only, created on first use.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (_material is null) throw new InvalidOperationException($"\"{Object.Path}\" has no material");
            if (!_ownsMaterial) (_material, _ownsMaterial) = (_material.Copy(), true);
            return _material;
        }
    }

    /// <summary>The picture that is drawn, if there is one, to prepare it before the first frame.</summary>
    public virtual Picture? ShownPicture => null;

    /// <summary>The size of the shown picture in relation to its own, as far as it is known before the first frame.</summary>
    public virtual float PictureStretch => 1;

    /// <summary>Whether pictures get no finer bitmaps while a camera is closer than usual.</summary>
    internal virtual bool StaysCoarse => false;

    /// <summary>The bounds of everything that is drawn, in local space.</summary>
    public abstract Box Bounds { get; }

    /// <summary>The extent in front of and behind the drawable's plane; 0 for flat ones.</summary>
    internal virtual (float Front, float Back) Depth => default;

    /// <summary>The axis-aligned bounding box in world space.</summary>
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

    /// <summary>A hash of the visual content, or 0 if it can change at any time. Used to cache expensive effects while nothing changes.</summary>
    protected internal virtual int Appearance => 0;

    /// <summary>Transforms from the space in which it draws to world space.</summary>
    internal virtual Matrix4x4 Matrix => Transform.Matrix;

    /// <summary>Draws in local space, Y up. The painter is already set up.</summary>
    protected internal abstract void Draw(Painter painter);
}
