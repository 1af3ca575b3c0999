using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Where a picture's pixels come from.</summary>
internal abstract class PictureSource : IDisposable
{
    /// <summary>Units, with all room around the picture.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>Whether it can be painted in any size. If not, it has its pixels at hand at any time.</summary>
    public abstract bool IsScalable { get; }

    public abstract Bitmap Paint(float pixelsPerUnit);

    public virtual void Dispose() { }
}
