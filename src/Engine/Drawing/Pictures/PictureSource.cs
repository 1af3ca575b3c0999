using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Provides the pixels of a picture.</summary>
internal abstract class PictureSource : IDisposable
{
    /// <summary>In units, including the space for outlines and shadows.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>Whether the picture can be rendered in any size. If not, its pixels are always available.</summary>
    public abstract bool IsScalable { get; }

    public abstract Bitmap Paint(float pixelsPerUnit);

    /// <summary>Returns the bitmap only if that takes no time worth mentioning, as from a cache.</summary>
    public virtual bool TryLoad(float pixelsPerUnit, out Bitmap bitmap)
    {
        bitmap = default;
        return false;
    }

    public virtual void Dispose() { }
}
